using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

public sealed class BombGameplayConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("bombs_mechanic_parameters", typeof(BombsMechanicParameters))] internal BombsMechanicParameters m_bombsMechanicParameters = new();

    public BombsMechanicParameters BombsMechanicParameters => m_bombsMechanicParameters;
}

public sealed class BombsViewConfig : DataAsset
{
    /// <summary>Seconds until a bomb whose turn has come is seen to count.</summary>
    public float ActivateBombDelay { get; set; } = 0.5f;

    /// <summary>The same when the bomb before it was defused by that very move.</summary>
    public float ActivateBombDelayAfterResolve { get; set; } = 0.5f;
}
