using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

/// <summary>Brings the levels of one mode from the content server into the game.</summary>
public abstract class BaseRemoteLevelsLoader(SignalBus signalBus, LevelsLoaderController levelsLoaderController) : IPreLoadInit, ILateDisposable
{
    public abstract ELevelMode LevelMode { get; }
    public abstract int Order { get; }

    protected LevelsLoaderController LevelsLoaderController => levelsLoaderController;

    /// <summary>How reports call the bundle that is played.</summary>
    public abstract string GetBundleAnalyticsName();

    public abstract void PostLoadInit();
    public virtual void LateDispose() { }

    protected void OnLevelsLoaded() => signalBus.TryFire(new LevelLoadedSignal(LevelMode));
}
