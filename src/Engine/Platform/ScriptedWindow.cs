namespace Zarnock.Engine.Platform;

/// <summary>A window that exists only in memory: tests set what it says.</summary>
public sealed class ScriptedWindow : IWindow
{
    public string Title { get; set; } = "";
    public Vector2Int PixelSize { get; set; } = new(1080, 2332);
    /// <summary>The whole window, unless a test covers a part of it.</summary>
    public Rect SafeArea { get => field == default ? new(0, 0, PixelSize.X, PixelSize.Y) : field; set; }
    public float PixelDensity { get; set; } = 1;
    public float Dpi { get; set; } = 96;
    public float RefreshRate { get; set; } = 60;
    public bool HasFocus { get; set; } = true;
    public bool IsMinimized { get; set; }
    public bool IsFullScreen { get; set; }
    public CursorShape Cursor { get; set; }
    public bool CapturesMouse { get; set; }

    public void BringToFront() => IsMinimized = false;
}
