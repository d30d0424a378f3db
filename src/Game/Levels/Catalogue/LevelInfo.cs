using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Levels;

/// <summary>What a level is set up with, where one node shows several levels.</summary>
public abstract class LevelConfig;

/// <summary>Stands on the node of a level.</summary>
public class LevelInfo : Component
{
    public LevelConfig? BaseLevelConfig { get; private set; }

    public virtual void Initialize(LevelConfig? config = null) => BaseLevelConfig = config;
    public virtual void DeInitialize() => BaseLevelConfig = null;
}

public abstract class LevelInfo<T> : LevelInfo where T : LevelConfig
{
    public T? LevelConfig => (T?)BaseLevelConfig;
}
