/*
 * Checks the drawing of debug shapes over a UI rectangle, and the limits of a phase timer. Shapes
 * are recorded in the inspected rectangle's own coordinates, then rendered through the overlay's
 * rectangle into a mesh whose vertices are compared.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Inspection;

public sealed class InspectionTests
{
    [Fact]
    public void Draws_over_a_rectangle_wherever_that_is()
    {
        var inspected = new Node("Inspected", rect: UiRect.Box(10, 10, x: 100)) { LocalScale = new(2) };
        var overlay = new Node("Overlay", rect: UiRect.Box(200, 200));
        _ = new Node("Parent", rect: UiRect.Box(400, 400)) { inspected, overlay };
        var list = new InspectionDrawList();
        Assert.True(list.NeedsRebuild(0));
        list.Begin(inspected.Rect!, 0);
        list.Line(new(0, 0), new(5, 0), Color.White, 4);
        list.Rect(new(0, 0, 3, 3), Color.Black, filled: true);
        Assert.False(list.NeedsRebuild(0));

        var mesh = new MeshBuilder();
        // The local origin lands at x = 100 and the scale of 2 turns 5 into 10, so the line ends
        // at 110. Its width of 4 isn't scaled, giving y from -2 to 2. The filled rectangle comes
        // first although it was recorded last.
        list.Render(new MeshDebugDraw(mesh, overlay.Rect!));
        Assert.Equal(
        [
            new(100, 0), new(106, 0), new(106, 6), new(100, 6),
            new(100, -2), new(110, -2), new(110, 2), new Vector2(100, 2),
        ], mesh.Vertices.ToArray().Select(vertex => new Vector2(vertex.Position.X, vertex.Position.Y)));

        // Once the inspected node is gone, the recorded shapes yield no vertices.
        inspected.DestroyNow();
        mesh.Clear();
        list.Render(new MeshDebugDraw(mesh, overlay.Rect!));
        Assert.Equal(0, mesh.VertexCount);
    }

    [Fact]
    public void A_timer_keeps_eight_marks()
    {
        var timer = new DebugTimer();
        Assert.Equal(0, timer.Total);
        for (var i = 0; i < 9; i++) timer.Mark();
        var last = timer.Phase(7);
        // Indexes on either side of 0 to 7 give 0 instead of throwing.
        Assert.Equal([0, 0], [timer.Phase(-1), timer.Phase(8)]);
        Assert.InRange(last, 0, timer.Total);
    }
}
