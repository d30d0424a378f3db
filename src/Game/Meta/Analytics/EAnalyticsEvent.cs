namespace Zarnock.Game.Meta;

/// <summary>The moments of a level for which features can add to what is reported.</summary>
public enum EAnalyticsEvent
{
    StartLevel = 0,
    CompleteLevel = 1,
    FailLevel = 2,
    StartSubLevel = 3,
    CompleteSubLevel = 4,
    FailSubLevel = 5,
    EnterLevel = 6,
    ExitLevel = 7,
    PictureStartLevel = 8,
    PictureCompleteLevel = 9,
    PictureFailLevel = 10,
    MadeMistake = 11,
}
