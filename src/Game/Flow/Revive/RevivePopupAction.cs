namespace Zarnock.Game.Flow;

public enum RevivePopupAction
{
    /// <summary>For a video.</summary>
    Revive = 0,
    GiveUp = 1,
    Home = 2,

    /// <summary>By a booster.</summary>
    FreeRevive = 3,
    SkipItRevive = 4,
}
