using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>The core as this game runs it: with states of its own, and with reports that tell of modes and lives.</summary>
public sealed class CustomGameCoreModule : GameCoreModule
{
    protected override void OnBindingBase()
    {
        base.OnBindingBase();
        Container.BindAll<CustomGameCoreParamsProvider>();
        Container.BindDebugPanel<LevelDebugGame>();
    }
}

sealed class CustomGameCoreModuleTemplate : Template<CustomGameCoreModule>
{
    protected override Node Build(CustomGameCoreModule module) => new("CustomGameCoreModule")
    {
        module,
        new Animator(GameCoreGraph.Create()) { IgnoresTimeScale = true, KeepsState = true },
        new Node("Levels") { (module.m_levelLoader = new LevelLoader()), (module.m_puzzleLevelLoader = new RemoteLevelLoader()) },
    };
}
