using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Keeps a canvas the same size to the eye on every screen. Where the screen doesn't know its density, it follows another canvas.</summary>
public sealed class TouchOverlayCanvasScaler : CanvasScaler
{
    Canvas? referenceCanvas;

    public void SetReferenceCanvas(Canvas? canvas)
    {
        referenceCanvas = canvas;
        Refresh();
    }

    protected override void ApplyConstantPixelSize()
    {
        ScaleFactor = GestureMetrics.DpiScale(GestureMetrics.CanvasScale(referenceCanvas), GestureMetrics.DensityBaseline);
        ReferencePixelsPerUnit = Exists(referenceCanvas) ? referenceCanvas.ReferencePixelsPerUnit : 100;
        base.ApplyConstantPixelSize();
    }
}
