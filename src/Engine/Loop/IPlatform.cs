using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Loop;

/// <summary>The window system under a host.</summary>
public interface IPlatform : IDisposable
{
    IWindow Window { get; }
    ITextInput TextInput { get; }
    IClipboard Clipboard { get; }
    IOpener Opener { get; }

    /// <summary>Reads what happened since the last frame into the input queue, and tells the host of pause, focus and closing.</summary>
    void PumpEvents(GameHost host);

    /// <summary>Draws the frame and shows it. Calls <paramref name="beforeCamera"/> before each camera.</summary>
    void Present(Action beforeCamera);

    /// <summary>Ends a sleep between two frames. Any thread may call it.</summary>
    void Wake() { }

    /// <summary>Tells that a short halt would not be seen now. What earlier screens have left is given back to the machine.</summary>
    void Tidy() { }
}
