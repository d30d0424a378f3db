using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Distances of gestures are given in points: pixels of an ordinary screen, and as much of an inch on any other of its kind.</summary>
public static class GestureMetrics
{
    /// <summary>The dots per inch at which a point is a pixel, for a finger and for a mouse.</summary>
    public const float TouchDensityBaseline = 160, PointerDensityBaseline = 96;

    /// <summary>Screens that claim fewer dots per inch than this don't know.</summary>
    const float LowestDpi = 25;

    /// <summary>From points to pixels. On a screen that doesn't know its density the canvas decides.</summary>
    public static float SlopPx(float points, Canvas? canvas) => points * DpiScale(CanvasScale(canvas), DensityBaseline);

    public static float DensityBaseline => CanvasUtil.IsMobilePlatform ? TouchDensityBaseline : PointerDensityBaseline;

    public static float DpiScale(float fallback, float baselineDpi) =>
        GameHost.Current.Platform.Window.Dpi is > LowestDpi and var dpi ? dpi / baselineDpi : fallback;

    public static float CanvasScale(Canvas? canvas) => EngineObject.Exists(canvas) ? canvas.RootCanvas.ScaleFactor : 1;
}
