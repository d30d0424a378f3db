namespace Zarnock.Engine.Loop;

/// <summary>What a host needs of a window system. Without one it runs headless.</summary>
public interface IPlatform : IDisposable
{
    /// <summary>Reads what happened since the last frame into the input queue, and tells the host of pause, focus and closing.</summary>
    void PumpEvents(GameHost host);

    /// <summary>Draws the frame and shows it. Calls <paramref name="beforeCamera"/> before each camera.</summary>
    void Present(Action beforeCamera);
}
