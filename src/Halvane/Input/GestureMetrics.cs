using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Distances of gestures are given in points of 1/160 inch, so that they feel the same on every screen.</summary>
public static class GestureMetrics
{
    const float PointsPerInch = 160;

    /// <summary>Screens that claim fewer dots per inch than this don't know.</summary>
    const float LowestDpi = 25;

    /// <summary>From points to pixels. On a screen that doesn't know its density the canvas decides.</summary>
    public static float SlopPx(float points, Canvas? canvas)
    {
        var dpi = GameHost.Current.Platform.Window.Dpi;
        return points * (dpi > LowestDpi ? dpi / PointsPerInch : EngineObject.Exists(canvas) ? canvas.ScaleFactor : 1);
    }
}
