namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Where OpenGL draws to: a window, or nothing visible.</summary>
interface IGraphicsContext : IDisposable
{
    /// <summary>The size of the window's picture in pixels.</summary>
    Vector2Int Size { get; }

    nint GetProcAddress(string name);

    void Present();

    /// <summary>Gives the context to the calling thread, or takes it from there.</summary>
    void MakeCurrent(bool current);

    /// <summary>Whether the driver was reset and took everything with it.</summary>
    bool IsLost { get; }

    /// <summary>Makes a new context in place of a lost one.</summary>
    void Recreate();
}
