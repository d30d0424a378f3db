using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

/// <summary>Tells services when the game goes to the background, comes back, or ends.</summary>
public interface IAppLifecycleEvents
{
    /// <summary>True when the game goes to the background.</summary>
    event Action<bool> ApplicationPause;
    event Action<bool> ApplicationFocus;
    event Action ApplicationQuit;
}

sealed class AppLifecycleEvents(GameHost host) : IAppLifecycleEvents
{
    public event Action<bool> ApplicationPause { add => host.PauseChanged.Add(value); remove => host.PauseChanged.Remove(value); }
    public event Action<bool> ApplicationFocus { add => host.FocusChanged.Add(value); remove => host.FocusChanged.Remove(value); }
    public event Action ApplicationQuit { add => host.Quitting.Add(value); remove => host.Quitting.Remove(value); }
}
