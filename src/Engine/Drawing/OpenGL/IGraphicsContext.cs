namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Where OpenGL draws to: a window, or nothing visible.</summary>
interface IGraphicsContext : IDisposable
{
    /// <summary>The size of the window's picture in pixels.</summary>
    Vector2Int Size { get; }

    nint GetProcAddress(string name);

    /// <summary>Whether the window keeps its picture, so that a part of it can be shown anew.</summary>
    bool ShowsParts { get; }

    /// <summary>Shows what was drawn into the window, or only these pixels of it.</summary>
    void Present(Rect? part = null);

    /// <summary>Gives the context to the calling thread, or takes it from there.</summary>
    void MakeCurrent(bool current);

    /// <summary>Whether the driver was reset and took everything with it.</summary>
    bool IsLost { get; }

    /// <summary>Makes a new context in place of a lost one.</summary>
    void Recreate();
}
