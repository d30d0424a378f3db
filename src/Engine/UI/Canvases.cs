using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>All canvases that lie on the screen, in their order. A frame in which nothing changed draws what was recorded before.</summary>
public static class Canvases
{
    static readonly List<Canvas> s_canvases = [], s_sorted = [];
    static readonly CommandList s_commands = new("Canvases");
    static bool s_isSortingChanged = true, s_isRecordingDue, s_isAllChanged;

    static Canvases() => UiScreen.Resized += MarkSortingChanged;

    /// <summary>From the lowest to the topmost.</summary>
    public static IReadOnlyList<Canvas> Sorted
    {
        get
        {
            Sort();
            return s_sorted;
        }
    }

    /// <summary>How many draws the last frame took.</summary>
    public static int DrawCount
    {
        get
        {
            var count = 0;
            foreach (var canvas in s_sorted) count += canvas.Drawing.DrawCount;
            return count;
        }
    }

    /// <summary>Lays out, clips and rebuilds what was marked.</summary>
    public static void Rebuild()
    {
        CanvasUpdates.Run();
        Sort();
    }

    /// <summary>Draws all canvases on the current target, over what is there.</summary>
    public static void Draw() => Gpu.Current.Execute(GetDraws());

    /// <summary>Draws a part of the world as finely as it was designed, however small the window is.</summary>
    public static Picture TakePicture(Bounds area)
    {
        var size = (area.Max - area.Min) * Math.Max(UiScreen.Scale, 1);
        var picture = new Picture((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        using var target = new RenderTarget(picture.Width, picture.Height, 24, name: "Picture");
        var commands = new CommandList("Picture");
        commands.SetTarget(target);
        commands.Clear(FrameRenderer.Background);
        commands.SetViewProjection(Matrix4x4.Identity, Project(area.Min, area.Max));
        GetDraws();
        foreach (var canvas in s_sorted)
            if (canvas.WasShown) canvas.Drawing.Record(commands, covered: null);
        Gpu.Current.Execute(commands);
        Gpu.Current.Read(target, new(0, 0, picture.Width, picture.Height), MemoryMarshal.AsBytes(picture.Pixels.AsSpan()));
        // As in the window, whatever was drawn into its alpha.
        foreach (ref var pixel in picture.Pixels.AsSpan()) pixel.A = 255;
        return picture;
    }

    /// <summary>The draws of all canvases as they are now.</summary>
    internal static CommandList GetDraws()
    {
        StencilMaterials.Refresh();
        Sort();
        foreach (var canvas in s_sorted)
        {
            var isShown = canvas.IsShown;
            s_isAllChanged |= isShown != canvas.WasShown;
            s_isRecordingDue |= canvas.Drawing.Update() | isShown != canvas.WasShown;
            canvas.WasShown = isShown;
        }
        if (s_isRecordingDue) Record();
        return s_commands;
    }

    /// <summary>The part of the world in which the draws may differ from those at the last call.</summary>
    internal static Rect TakeChangedArea()
    {
        var area = s_isAllChanged ? new Rect(-1e6f, -1e6f, 2e6f, 2e6f) : default;
        s_isAllChanged = false;
        foreach (var canvas in s_sorted)
        {
            var changed = canvas.Drawing.TakeChangedArea();
            if (changed != default) area = area == default ? changed : area.Including(changed);
        }
        foreach (var canvas in s_sorted) canvas.Drawing.MarkMaterialsShown();
        return area;
    }

    internal static void Add(Canvas canvas)
    {
        s_canvases.Add(canvas);
        MarkSortingChanged();
    }

    internal static void Remove(Canvas canvas)
    {
        s_canvases.Remove(canvas);
        FrameRenderer.Remove(canvas);
        MarkSortingChanged();
    }

    internal static void MarkSortingChanged() => s_isSortingChanged = s_isRecordingDue = s_isAllChanged = true;

    static void Sort()
    {
        if (!s_isSortingChanged) return;
        s_isSortingChanged = false;
        s_sorted.Clear();
        // The order of adding decides between equals, so the sort must be stable.
        foreach (var canvas in s_canvases)
        {
            if (!canvas.IsDrawing) continue;
            if (canvas.RootCanvas.Mode == CanvasMode.World)
            {
                FrameRenderer.Add(canvas);
                continue;
            }
            FrameRenderer.Remove(canvas);
            var place = s_sorted.Count;
            while (place > 0 && IsAbove(s_sorted[place - 1], canvas)) place--;
            s_sorted.Insert(place, canvas);
        }
        for (var i = 0; i < s_sorted.Count; i++) s_sorted[i].Place = i;
    }

    static bool IsAbove(Canvas a, Canvas b) =>
        a.SortingLayer != b.SortingLayer ? a.SortingLayer > b.SortingLayer : a.SortingOrder > b.SortingOrder;

    static void Record()
    {
        s_isRecordingDue = false;
        s_commands.Clear();
        s_commands.SetViewport(new(Vector2.Zero, UiScreen.PixelSize));
        s_commands.SetScissor(UiScreen.CoveredPixels);
        s_commands.SetViewProjection(Matrix4x4.Identity, Project(UiScreen.ToWorld(Vector2.Zero), UiScreen.ToWorld(UiScreen.PixelSize)));
        foreach (var canvas in s_sorted)
            if (canvas.WasShown) canvas.Drawing.Record(s_commands, UiScreen.CoveredPixels);
        s_commands.DisableScissor();
    }

    /// <summary>Shows the world of the canvases from the front, and as deep as a turned card may reach.</summary>
    static Matrix4x4 Project(Vector3 min, Vector3 max) => Matrix4x4.CreateOrthographicOffCenter(min.X, max.X, min.Y, max.Y, -10_000, 10_000);
}
