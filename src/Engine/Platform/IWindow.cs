namespace Zarnock.Engine.Platform;

/// <summary>The game's window and the screen it is on. Sizes and areas are pixels from the lower left corner.</summary>
public interface IWindow
{
    string Title { get; set; }

    Vector2Int PixelSize { get; }

    /// <summary>The part of the window that no camera hole or rounded corner covers.</summary>
    Rect SafeArea { get; }

    /// <summary>Pixels for each unit in which the window system counts.</summary>
    float PixelDensity { get; }

    /// <summary>Pixels for each inch, as the player's display settings have it.</summary>
    float Dpi { get; }

    /// <summary>Pictures shown in a second.</summary>
    float RefreshRate { get; }

    bool HasFocus { get; }
    bool IsMinimized { get; }

    bool IsFullScreen { get; set; }

    CursorShape Cursor { get; set; }

    /// <summary>Keeps telling of the mouse outside the window. While a button is held this happens by itself.</summary>
    bool CapturesMouse { get; set; }

    /// <summary>Shows the window to the player, wherever it is hidden or covered.</summary>
    void BringToFront();
}
