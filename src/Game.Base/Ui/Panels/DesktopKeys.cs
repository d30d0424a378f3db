using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Ui.Panels;

/// <summary>The keys of the whole window: F11 fills the screen and gives it back, Ctrl+Q ends the game as its window's button does.</summary>
public sealed class DesktopKeys(GameHost host) : ITickable
{
    public void Tick()
    {
        var input = InputState.Current;
        if (input.WentDown(Key.F11)) host.Platform.Window.IsFullScreen = !host.Platform.Window.IsFullScreen;
        if (input.WentDown(Key.Q, KeyModifiers.Ctrl)) host.Close();
    }
}
