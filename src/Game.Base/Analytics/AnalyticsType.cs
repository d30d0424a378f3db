namespace Zarnock.Game.Analytics;

[Flags]
public enum AnalyticsType
{
    Facebook = 1,
    Firebase = 4,
    Appsflyer = 8,
    RudderStack = 32,
    Default = RudderStack | Firebase,
    UA = RudderStack | Appsflyer,
    /// <summary>Facebook must be asked for by itself.</summary>
    All = RudderStack | Appsflyer | Firebase,
}
