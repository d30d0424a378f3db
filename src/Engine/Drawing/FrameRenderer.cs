using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Drawing;

/// <summary>Draws a frame: what the cameras see, then the canvases.</summary>
public static class FrameRenderer
{
    static readonly List<IDrawable> s_drawables = [];
    static readonly List<Item> s_seen = [];
    static readonly CommandList s_commands = new("Frame");
    static int? s_drawn;
    static int s_drawnFrame;

    /// <summary>Fills the window before anything else, also beside the picture.</summary>
    public static Color Background { get; set; } = Color.Hex("F5F0E6");

    public static void Add(IDrawable drawable)
    {
        if (!s_drawables.Contains(drawable)) s_drawables.Add(drawable);
    }

    public static void Remove(IDrawable drawable) => s_drawables.Remove(drawable);

    /// <summary>The window has lost its picture: the next frame is drawn, whatever it holds.</summary>
    public static void Invalidate() => s_drawn = null;

    /// <summary>
    /// Draws the frame unless it would look like the last, as most do while a player thinks. False when the picture in the window is still right.
    /// </summary>
    /// <param name="beforeCamera">Called as by <see cref="Draw(Action)"/>, in either case.</param>
    public static bool DrawIfChanged(Action beforeCamera)
    {
        // What cameras see doesn't tell of its changes.
        if (s_drawables.Count > 0)
        {
            Draw(beforeCamera);
            return true;
        }

        FitScreen();
        var cameras = 0;
        for (var i = 0; i < Camera.All.Count; i++)
            if (!Camera.All[i].IsOverlay) cameras++;
        do beforeCamera();
        while (--cameras > 0);

        if (s_drawn == Fingerprint())
        {
            RenderTargetPool.Shared.Trim();
            return false;
        }
        // The picture stays on the card: where a small thing moves, only its surroundings are drawn anew.
        var changed = Canvases.TakeChangedArea();
        Gpu.Current.Limit = s_drawn is not null && s_drawnFrame == FrameState() && changed != default ? PixelsAround(changed) : null;
        Draw(static () => { });
        (s_drawn, s_drawnFrame) = (Fingerprint(), FrameState());
        return true;
    }

    /// <summary>All of a frame but its picture: pointers ask the canvases for their order.</summary>
    internal static void LeaveOut(Action beforeCamera)
    {
        FitScreen();
        beforeCamera();
        Canvases.GetDraws();
    }

    /// <param name="beforeCamera">Called before each camera draws, and at least once.</param>
    public static void Draw(Action beforeCamera)
    {
        Invalidate();
        FitScreen();
        s_commands.Clear();
        s_commands.Clear(Background);
        Gpu.Current.Execute(s_commands);

        var isNoticed = false;
        for (var i = 0; i < Camera.All.Count; i++)
        {
            var camera = Camera.All[i];
            if (camera.IsOverlay) continue;
            beforeCamera();
            isNoticed = true;
            Draw(camera, camera);
            foreach (var overlay in camera.Stack)
                if (EngineObject.Exists(overlay) && overlay.IsActiveAndEnabled) Draw(overlay, camera);
        }
        if (!isNoticed) beforeCamera();
        Canvases.Draw();
        RenderTargetPool.Shared.Trim();
    }

    static void FitScreen()
    {
        var size = Gpu.Current.ScreenSize;
        UiScreen.PixelSize = new Vector2(size.X, size.Y);
    }

    /// <summary>Changes with anything that goes into a picture in which the cameras see nothing.</summary>
    static int Fingerprint()
    {
        var fingerprint = new HashCode();
        Canvases.GetDraws().AddTo(ref fingerprint);
        fingerprint.Add(FrameState());
        return fingerprint.ToHashCode();
    }

    /// <summary>What concerns the whole picture.</summary>
    static int FrameState()
    {
        var fingerprint = new HashCode();
        fingerprint.Add((Gpu.Current, Gpu.Current.Epoch, UiScreen.PixelSize, Background, Shader.Globals.Version, Texture.Changes));
        for (var i = 0; i < Camera.All.Count; i++)
            if (Camera.All[i] is { IsOverlay: false } camera) fingerprint.Add((camera.ClearColor, camera.PixelRect, camera.Target));
        return fingerprint.ToHashCode();
    }

    /// <summary>With a margin, for edges that are smoothed over their neighbours.</summary>
    internal static Rect PixelsAround(Rect area)
    {
        var min = UiScreen.ToScreen(new(area.Position, 0)) - new Vector2(2);
        var max = UiScreen.ToScreen(new(area.Position + area.Size, 0)) + new Vector2(2);
        (min, max) = (new(MathF.Floor(min.X), MathF.Floor(min.Y)), new(MathF.Ceiling(max.X), MathF.Ceiling(max.Y)));
        return Rect.FromMinMax(min, max).Within(new(Vector2.Zero, UiScreen.PixelSize));
    }

    /// <summary>Draws what a camera sees, back to front, into the target of another or its own.</summary>
    static void Draw(Camera camera, Camera targetOf)
    {
        s_commands.Clear();
        s_commands.SetTarget(targetOf.Target);
        s_commands.SetViewport(targetOf.PixelRect);
        s_commands.SetScissor(targetOf.PixelRect);
        if (camera == targetOf && camera.ClearColor is { } color) s_commands.Clear(color * new Color(color.A, color.A, color.A));
        else s_commands.Clear(flags: ClearFlags.Depth | ClearFlags.Stencil);
        s_commands.SetViewProjection(camera.WorldToCamera, camera.Projection);
        foreach (var drawable in s_drawables)
        {
            if (!camera.Sees(drawable.Node)) continue;
            var group = SortingGroup.Outermost(drawable.Node);
            var distance = Vector3.Dot(drawable.Center - camera.Node.Position, camera.Forward);
            var groupDistance = group is null ? distance : Vector3.Dot(group.Node.Position - camera.Node.Position, camera.Forward);
            s_seen.Add(new Item(drawable, group, distance, groupDistance, s_seen.Count));
        }
        s_seen.Sort(Item.Compare);
        foreach (var item in s_seen) item.Drawable.Draw(s_commands);
        s_seen.Clear();
        Gpu.Current.Execute(s_commands);
    }

    readonly record struct Item(IDrawable Drawable, SortingGroup? Group, float Distance, float GroupDistance, int Added)
    {
        public static readonly Comparison<Item> Compare = static (a, b) =>
        {
            var order = 0;
            if (a.Group is null || a.Group != b.Group)
            {
                order = (a.Group?.SortingLayer ?? a.Drawable.SortingLayer).CompareTo(b.Group?.SortingLayer ?? b.Drawable.SortingLayer);
                if (order == 0) order = (a.Group?.SortingOrder ?? a.Drawable.SortingOrder).CompareTo(b.Group?.SortingOrder ?? b.Drawable.SortingOrder);
                if (order == 0) order = b.GroupDistance.CompareTo(a.GroupDistance);
                if (order == 0) order = (a.Group?.InstanceId ?? 0).CompareTo(b.Group?.InstanceId ?? 0);
            }
            if (order == 0) order = a.Drawable.SortingLayer.CompareTo(b.Drawable.SortingLayer);
            if (order == 0) order = a.Drawable.SortingOrder.CompareTo(b.Drawable.SortingOrder);
            if (order == 0) order = b.Distance.CompareTo(a.Distance);
            return order == 0 ? a.Added.CompareTo(b.Added) : order;
        };
    }
}
