namespace Zarnock.Engine.UI;

/// <summary>Gives the canvas beside it a size of its own in pixels, where others follow the window.</summary>
public class CanvasScaler : UiComponent
{
    /// <summary>Pixels for each unit.</summary>
    public float ScaleFactor { get; set; } = 1;

    public float ReferencePixelsPerUnit { get; set; } = 100;

    /// <summary>Scales the canvas anew, after one of the values changed.</summary>
    public void Refresh()
    {
        if (IsAttached && IsActiveAndEnabled) ApplyConstantPixelSize();
    }

    protected virtual void ApplyConstantPixelSize()
    {
        if (GetComponent<Canvas>() is not { } canvas) return;
        (canvas.ScaleFactor, canvas.ReferencePixelsPerUnit) = (ScaleFactor, ReferencePixelsPerUnit);
    }

    protected override void OnEnabled()
    {
        UiScreen.Resized += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => UiScreen.Resized -= Refresh;
}
