using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Drawing;

/// <summary>Draws a frame: what the cameras see, then the canvases.</summary>
public static class FrameRenderer
{
    static readonly CommandList s_commands = new("Frame");

    /// <summary>Fills the window before anything else, also beside the picture.</summary>
    public static Color Background { get; set; } = Color.Hex("F5F0E6");

    /// <param name="beforeCamera">Called before each camera draws, and at least once.</param>
    public static void Draw(Action beforeCamera)
    {
        var size = Gpu.Current.ScreenSize;
        UiScreen.PixelSize = new Vector2(size.X, size.Y);
        s_commands.Clear();
        s_commands.Clear(Background);
        Gpu.Current.Execute(s_commands);
        beforeCamera();
        Canvases.Draw();
    }
}
