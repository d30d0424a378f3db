using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>
/// Draws the renderers below it. The outermost canvas of a tree covers the screen, which is the whole window only with a <see cref="UiScreen.PixelsPerUnit"/>;
/// one inside another takes part in its drawing unless it sorts for itself.
/// </summary>
public sealed class Canvas : UiComponent, IDrawable
{
    CanvasMode m_mode;
    bool m_overridesSorting;
    int m_sortingLayer, m_sortingOrder;
    float? m_scaleFactor;

    public Canvas() => Drawing = new CanvasDrawing(this);

    public CanvasMode Mode
    {
        get => m_mode;
        set
        {
            if (m_mode == value) return;
            m_mode = value;
            if (!IsActiveAndEnabled) return;
            FitScreen();
            NotifyHierarchy();
        }
    }

    /// <summary>
    /// What a canvas in the world is touched through. One that lies on the screen is hidden while this camera is off.
    /// </summary>
    public Camera? WorldCamera { get; set; }

    /// <summary>Lets a canvas inside another be drawn apart, in the place that <see cref="SortingOrder"/> gives it.</summary>
    public bool OverridesSorting
    {
        get => m_overridesSorting;
        set
        {
            if (m_overridesSorting == value) return;
            m_overridesSorting = value;
            if (IsActiveAndEnabled) NotifyHierarchy();
        }
    }

    /// <summary>Canvases of a higher layer are drawn later, whatever their order.</summary>
    public int SortingLayer
    {
        get => m_sortingLayer;
        set
        {
            m_sortingLayer = value;
            Canvases.MarkSortingChanged();
        }
    }

    /// <summary>Canvases of a higher order are drawn later, and hit first.</summary>
    public int SortingOrder
    {
        get => m_sortingOrder;
        set
        {
            m_sortingOrder = value;
            Canvases.MarkSortingChanged();
        }
    }

    /// <summary>Pixels for each unit of the root canvas. Setting it gives this canvas a scale of its own, and as many units as then fit the screen.</summary>
    public float ScaleFactor
    {
        get => m_mode == CanvasMode.World ? 1 : RootCanvas.m_scaleFactor ?? UiScreen.Scale;
        set
        {
            m_scaleFactor = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A scale is above 0.");
            FitScreen();
        }
    }

    /// <summary>Sprites are shown in their own size at 100, twice as large at 200.</summary>
    public float ReferencePixelsPerUnit { get; set; } = 100;

    /// <summary>Vertex attributes that graphics ask for: bits 1, 2 and 4 for uv1 to uv3, 8 normals, 16 tangents. All are always kept.</summary>
    public int AdditionalChannels { get; set; }

    public int TargetDisplay { get; set; }

    /// <summary>The pixels that the root canvas covers.</summary>
    public Rect PixelRect => EventCamera?.PixelRect ?? UiScreen.Viewport;

    public bool IsRoot => RootCanvas == this;

    /// <summary>The outermost canvas above, or this one.</summary>
    public Canvas RootCanvas
    {
        get
        {
            var root = this;
            for (var node = Node.Parent; node is not null; node = node.Parent)
                if (node.Rect?.Canvas is { } canvas) root = canvas;
            return root;
        }
    }

    /// <summary>The camera that turns screen points into points of this canvas; null where <see cref="UiScreen"/> does.</summary>
    public Camera? EventCamera => RootCanvas is { Mode: CanvasMode.World } root ? root.WorldCamera : null;

    /// <summary>The nearest enabled canvas, from this node upward.</summary>
    public static Canvas? Above(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.Rect?.Canvas is { } canvas) return canvas;
        return null;
    }

    /// <summary>Draws by itself and not as a part of the canvas around it.</summary>
    internal bool IsDrawing => m_overridesSorting || IsRoot;

    internal CanvasDrawing Drawing { get; }

    /// <summary>How many canvases lie below this one on the screen.</summary>
    internal int Place { get; set; }

    internal bool IsShown => RootCanvas is not { Mode: CanvasMode.Camera, WorldCamera: { } camera } || camera.IsActiveAndEnabled;
    internal bool WasShown { get; set; }

    Vector3 IDrawable.Center => Node.Position;

    void IDrawable.Draw(CommandList commands)
    {
        Drawing.Update();
        Drawing.Record(commands, UiScreen.CoveredPixels);
    }

    protected override void OnEnabled()
    {
        Rect.Canvas = this;
        Canvases.Add(this);
        UiScreen.Resized += FitScreen;
        FitScreen();
        NotifyHierarchy();
    }

    protected override void OnDisabled()
    {
        Rect.Canvas = null;
        Canvases.Remove(this);
        UiScreen.Resized -= FitScreen;
        Drawing.Clear();
        NotifyHierarchy();
    }

    protected override void OnParentChanged() => FitScreen();

    /// <summary>A root canvas always covers the picture.</summary>
    void FitScreen()
    {
        if (m_mode == CanvasMode.World || !IsActiveAndEnabled || !IsRoot) return;
        var scale = (m_scaleFactor ?? UiScreen.Scale) / UiScreen.Scale;
        Rect.AnchorMin = Rect.AnchorMax = Rect.Pivot = Anchor.Center;
        Rect.SizeDelta = UiScreen.ReferenceSize / scale;
        Node.LocalScale = new Vector3(scale);
        Node.Position = new Vector3(UiScreen.ReferenceSize / 2, 0);
    }

    void NotifyHierarchy()
    {
        Canvases.MarkSortingChanged();
        Rect.MarkOrderChanged();
        Node.Parent?.Rect?.MarkOrderChanged();
        Rect.NotifyCanvasHierarchyChanged();
    }
}
