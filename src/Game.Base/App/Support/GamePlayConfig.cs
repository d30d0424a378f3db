namespace Zarnock.Game.App;

public sealed class GamePlayConfig : RemoteConfig
{
    /// <summary>Completed levels from which on players may be asked to rate the game.</summary>
    [field: RemoteIntFieldGrowthbook("rate_us_level")]
    public int RateUsLevel { get; private set; } = 2;
}
