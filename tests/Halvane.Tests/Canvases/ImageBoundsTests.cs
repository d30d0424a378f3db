/*
 * Checks the rectangle and matrix arithmetic of ImageBounds and the change counter that
 * CanvasGeometry keeps for a renderer. The rectangle cases centre on empty and disjoint input,
 * where plain minimum and maximum arithmetic would give wrong bounds.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Canvases;

public sealed class ImageBoundsTests
{
    [Fact]
    public void Rectangles_meet_join_and_turn()
    {
        Rect a = new(0, 0, 10, 10), b = new(20, 20, 5, 5), flat = new(3, 3, 0, 9);
        // The larger of the near corners is (20, 20) and the overlap there is negative, so the
        // size is held at 0.
        Assert.Equal(new Rect(20, 20, 0, 0), ImageBounds.Intersect(a, b));
        Assert.Equal(new Rect(4, 5, 6, 5), ImageBounds.Intersect(a, new(4, 5, 9, 9)));
        // A rectangle without width counts as empty and adds nothing to a union; if the first one
        // is empty, the second comes back unchanged, even when it is empty too.
        Assert.Equal((new Rect(0, 0, 25, 25), a, flat), (ImageBounds.Union(a, b), ImageBounds.Union(flat, a), ImageBounds.Union(default, flat)));
        Assert.Equal((default, new Rect(-1, -2, 12, 14)), (ImageBounds.Expand(flat, Vector2.One), ImageBounds.Expand(a, new(1, 2))));
        // With row vectors this matrix sends (x, y) to (7 - y, 8 + x). The 4 by 2 rectangle
        // therefore spans x from 5 to 7 and y from 8 to 12.
        var turned = ImageBounds.Transform(new Matrix4x4(0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1, 0, 7, 8, 0, 1), new(0, 0, 4, 2));
        Assert.Equal(new Rect(5, 8, 2, 4), turned);
        var world = Matrix4x4.CreateRotationZ(1) * Matrix4x4.CreateTranslation(1, 2, 3);
        Assert.Equal(world with { M43 = 0 }, ImageBounds.PlaneTransform(world));
    }

    [Fact]
    public void A_renderer_counts_its_changes()
    {
        var renderer = new CanvasRenderer();
        _ = new Node("Text", rect: UiRect.Fill()) { renderer };
        var revision = CanvasGeometry.GetRevision(renderer);
        Assert.Null(revision.Value);
        CanvasGeometry.SetMesh(renderer, null);
        // Setting no mesh, setting one and clearing each add 1, which makes 3. The revision object
        // stays the same, so a holder can compare its value later without asking again.
        CanvasGeometry.SetMesh(renderer, new Mesh(), revision);
        CanvasGeometry.Clear(renderer);
        Assert.Same(revision, CanvasGeometry.GetRevision(renderer));
        Assert.Equal(3u, revision.Value);
        Assert.Throws<ArgumentNullException>(() => CanvasGeometry.NotifyChanged(null!));
    }
}
