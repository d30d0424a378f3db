namespace Zarnock.Game.Meta;

/// <summary>What became of a lost level.</summary>
public enum EAnalyticsFailState
{
    Restart = 0,
    Fail = 1,
    GiveUp = 2,
}
