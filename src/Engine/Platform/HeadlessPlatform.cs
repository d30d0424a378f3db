using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Platform;

/// <summary>No window at all. A test sends to <see cref="InputState.Current"/> what a player would do, and draws with whatever device it opened.</summary>
public sealed class HeadlessPlatform : IPlatform
{
    public ScriptedWindow Window { get; } = new();
    public ScriptedTextInput TextInput { get; } = new();
    public ScriptedClipboard Clipboard { get; } = new();
    public ScriptedOpener Opener { get; } = new();

    /// <summary>False when the last frame looked like the one before it, and was left out.</summary>
    public bool HasDrawn { get; private set; }

    /// <summary>False leaves out all pictures but those that somebody draws himself.</summary>
    public bool DrawsFrames { get; set; } = true;

    IWindow IPlatform.Window => Window;
    ITextInput IPlatform.TextInput => TextInput;
    IClipboard IPlatform.Clipboard => Clipboard;
    IOpener IPlatform.Opener => Opener;

    public void PumpEvents(GameHost host) => InputState.Current.BeginFrame(host.IsFocused, host.Time.UnscaledNow);

    public void Present(Action beforeCamera)
    {
        HasDrawn = DrawsFrames && FrameRenderer.DrawIfChanged(beforeCamera);
        if (HasDrawn) Gpu.Current.Present();
        else if (!DrawsFrames) FrameRenderer.LeaveOut(beforeCamera);
    }

    public void Dispose() => InputState.Current = new InputState();
}
