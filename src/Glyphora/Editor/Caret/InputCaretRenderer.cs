using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>The blinking bar. It is a graphic of its own, so that blinking costs the text nothing. Another shape overrides the mesh.</summary>
public partial class InputCaretRenderer : Graphic
{
    public const float DefaultCaretWidthPercent = 6;

    /// <summary>In percent of the caret's height, like the padding.</summary>
    [NumberStateProperty(nameof(SetVerticesDirty), Min = 0)] float caretWidthPercent = DefaultCaretWidthPercent;

    /// <summary>Taken off the left, bottom, right and top; a negative one adds.</summary>
    [StateProperty(nameof(SetVerticesDirty)), PaddingBox] Vector4 padding;

    Glyphora? viewportOwner;
    float blinkTimer, timeSinceLastInput;
    TickHandle blinkTickHandle;

    public InputCaretRenderer() => RaycastTarget = false;

    public static event Action? PrefersNonBlinkingCaretChanged;

    /// <summary>No caret of the program blinks.</summary>
    public static bool PrefersNonBlinkingCaret
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            PrefersNonBlinkingCaretChanged?.Invoke();
        }
    }

    /// <summary>In the space of the text; usually without width.</summary>
    public Rect CaretRect { get; private set; }

    public bool BlinkVisible
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            SetVerticesDirty();
        }
    } = true;

    public virtual void SetCaretPosition(Rect rect)
    {
        if (rect == CaretRect) return;
        CaretRect = rect;
        // Texts are laid out after the graphics were rebuilt: waiting for the next turn would leave the caret a frame behind.
        if (IsActiveAndEnabled) UpdateGeometry();
    }

    /// <summary>Shows the caret for a whole interval.</summary>
    public virtual void ResetBlink() => (blinkTimer, timeSinceLastInput, BlinkVisible) = (0, 0, true);

    public override void SetClipRect(Rect clip, bool isValid)
    {
        base.SetClipRect(clip, isValid);
        ApplyViewportClip();
    }

    /// <summary>Is cut wherever a text is.</summary>
    internal void BindViewport(Glyphora? owner)
    {
        if (owner == viewportOwner) return;
        viewportOwner?.CanvasClipChanged -= ApplyViewportClip;
        viewportOwner = owner;
        owner?.CanvasClipChanged += ApplyViewportClip;
        if (owner is null && IsAttached && !IsDestroyed) CanvasRenderer.DisableRectClipping();
        ApplyViewportClip();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ApplyViewportClip();
        PrefersNonBlinkingCaretChanged += ResetBlink;
        CoreLoop.Updating.Toggle(ref blinkTickHandle, Blink, active: true);
        ResetBlink();
        UpdateGeometry();
        UpdateMaterial();
    }

    protected override void OnDisabled()
    {
        PrefersNonBlinkingCaretChanged -= ResetBlink;
        CoreLoop.Updating.Remove(ref blinkTickHandle);
        ResetBlink();
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        viewportOwner?.CanvasClipChanged -= ApplyViewportClip;
        base.OnDestroyed();
    }

    protected override void PopulateMesh(MeshBuilder mesh)
    {
        mesh.Clear();
        var percent = CaretRect.Height / 100;
        var size = new Vector2(caretWidthPercent - padding.X - padding.Z, 100 - padding.Y - padding.W) * percent;
        var (left, bottom) = (CaretRect.Center.X + (padding.X - caretWidthPercent / 2) * percent, CaretRect.YMin + padding.Y * percent);
        // Between blinks it is clear rather than gone: with another number of vertices, the canvas would sort its batches anew.
        if (size is { X: > 0, Y: > 0 }) mesh.AddQuad(new(left, bottom, size.X, size.Y), new(0, 0, 1, 1), BlinkVisible ? (Color32)Color : default);
    }

    void ApplyViewportClip()
    {
        if (IsAttached) viewportOwner?.ApplyCanvasClip(CanvasRenderer);
    }

    void Blink()
    {
        var (interval, timeout) = (GlyphoraSettings.CaretBlinkInterval, GlyphoraSettings.CaretBlinkTimeout);
        if (PrefersNonBlinkingCaret || interval <= 0) return;
        timeSinceLastInput += CoreLoop.UnscaledDeltaTime;
        blinkTimer += CoreLoop.UnscaledDeltaTime;
        if (timeout > 0 && timeSinceLastInput >= timeout) (blinkTimer, BlinkVisible) = (0, true);
        // However long a frame was, it turns the caret once.
        else if (blinkTimer >= interval) (blinkTimer, BlinkVisible) = (blinkTimer < 2 * interval ? blinkTimer - interval : 0, !BlinkVisible);
    }
}
