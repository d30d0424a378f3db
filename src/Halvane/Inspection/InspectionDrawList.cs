using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Lines and boxes over a rectangle, in its own coordinates. They are made again only when what they show has another signature, and drawn
/// as often as needed.
/// </summary>
public sealed class InspectionDrawList
{
    readonly List<(Vector2 A, Vector2 B, Color Color, float Thickness)> lines = [];
    readonly List<(Rect Rect, Color Color, bool Filled)> rects = [];
    UiRect? target;
    int? signature;

    public bool NeedsRebuild(int signature) => this.signature != signature;

    /// <summary>Starts over.</summary>
    public void Begin(UiRect target, int signature)
    {
        this.target = target;
        this.signature = signature;
        lines.Clear();
        rects.Clear();
    }

    public void Invalidate() => signature = null;

    public void Line(Vector2 a, Vector2 b, Color color, float thickness) => lines.Add((a, b, color, thickness));
    public void Rect(Rect rect, Color color, bool filled) => rects.Add((rect, color, filled));

    /// <summary>Boxes first, so that lines lie over them.</summary>
    public void Render(IDebugDraw? draw)
    {
        if (draw is null || target is null || !EngineObject.Exists(target.Node)) return;
        var toWorld = target.Node.LocalToWorld;
        foreach (var (rect, color, filled) in rects)
            draw.Box(World(rect.XMin, rect.YMin), World(rect.XMax, rect.YMin), World(rect.XMax, rect.YMax), World(rect.XMin, rect.YMax), color, filled);
        foreach (var (a, b, color, thickness) in lines) draw.Line(World(a.X, a.Y), World(b.X, b.Y), color, thickness);

        Vector3 World(float x, float y) => Vector3.Transform(new Vector3(x, y, 0), toWorld);
    }
}
