namespace Zarnock.Game.Meta;

/// <summary>What every report of a level adds.</summary>
public static class AnalyticsStaticParameters
{
    /// <summary>How many mistakes the present level allows.</summary>
    public static int MistakesLimit { get; set; }
}
