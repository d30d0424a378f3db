/*
 * Checks how nodes turn local place, rotation and scale into what the world sees, and what becomes
 * of these under a new parent. Place sets up a node in the plane, with z left at 0 and its scale
 * at 1, and Near compares points within a thousandth. The expected numbers are worked out by hand
 * in the data rows: scale first, then turn, then move.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.Scenes;

public sealed class PlacementTests
{
    // Straight up and straight down two of the angles turn about the same axis.
    [Theory, InlineData(10, 20, 30), InlineData(90, 40, 0), InlineData(-90, 40, 25), InlineData(90, -170, 60)]
    public void The_angles_of_a_rotation_give_it_again(float x, float y, float z)
    {
        var rotation = EulerAngles.ToRotation(new(x, y, z));
        // A quaternion and its negative are the same rotation, so the dot product may be 1 or -1.
        // The angles themselves may differ from those put in.
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(rotation, EulerAngles.ToRotation(EulerAngles.Of(rotation)))), 1e-4f);
    }

    // Parent: place (10, 0), turn in degrees, scale. Child: place, turn, scale. Then what the world sees of the child.
    [Theory]
    [InlineData(0, 1, 1, /**/ 3, 4, 0, 1, 1, /**/ 13, 4, 0, 1, 1)]
    [InlineData(90, 1, 1, /**/ 3, 4, 0, 1, 1, /**/ 6, 3, 90, 1, 1)]
    [InlineData(90, 2, 2, /**/ 3, 4, 30, 1, 3, /**/ 2, 6, 120, 2, 6)]
    [InlineData(0, 2, 5, /**/ 3, 4, 90, 1, 1, /**/ 16, 20, 90, 5, 2)]
    [InlineData(0, -1, 1, /**/ 3, 4, 30, 1, 1, /**/ 7, 4, -30, -1, 1)]
    [InlineData(90, -2, 2, /**/ 3, 4, 30, 1, 1, /**/ 2, -6, 60, -2, 2)]
    public void A_child_is_seen_where_its_parent_puts_it(
        float parentTurn, float parentX, float parentY,
        float x, float y, float turn, float scaleX, float scaleY,
        float worldX, float worldY, float worldTurn, float worldScaleX, float worldScaleY)
    {
        // Third row: the child's (3, 4) is scaled by 2 to (6, 8), turned by 90 degrees to (-8, 6)
        // and moved by (10, 0) to (2, 6). Its turn is 90 + 30 and its scale (2 * 1, 2 * 3).
        var parent = Place(new Node(), 10, 0, parentTurn, parentX, parentY);
        var child = Place(new Node(), x, y, turn, scaleX, scaleY);
        parent.Add(child);

        Near(new(worldX, worldY, 0), child.Position);
        // In the fourth row the child is turned by 90 degrees, so its x axis lies along the
        // parent's y axis and takes the scale 5 from there. In the mirrored rows the minus sign
        // stays on x and the child's own turn counts backwards.
        Near(new(worldScaleX, worldScaleY, 1), child.LossyScale);
        var right = new Vector3(MathF.Cos(worldTurn * MathF.PI / 180), MathF.Sin(worldTurn * MathF.PI / 180), 0);
        Near(right, Vector3.Transform(Vector3.UnitX, child.Rotation));
        Near(child.Position + right * worldScaleX, child.TransformPoint(Vector3.UnitX));
        Near(Vector3.UnitY, child.InverseTransformPoint(child.TransformPoint(Vector3.UnitY)));

        var other = Place(new Node(), -5, 7, 45, 3, 3);
        // By default the world placement is kept, so the local values are reckoned anew. The new
        // parent has the same scale on both axes, which keeps the result free of skew.
        child.SetParent(other);
        Near(new(worldX, worldY, 0), child.Position);
        Near(new(worldScaleX, worldScaleY, 1), child.LossyScale);
        Near(child.Position + right * worldScaleX, child.TransformPoint(Vector3.UnitX));

        child.SetParent(parent, keepWorldPlacement: false);
        // Now the local values found under the other parent stay and mean another place. In the
        // first row the local x has become about 3.54, so the child lands at 13.54 and not at 13.
        Assert.NotEqual(worldX, child.Position.X, 0.01);
    }

    [Fact]
    public void The_way_between_two_nodes_goes_by_what_lies_between_them()
    {
        // The parent is scaled to zero, so a way through the world would need the inverse of a
        // matrix that has none. The way between its children must not pass through it.
        var (closed, first, second) = (Place(new Node(), 10, 0, 0, 0, 0), Place(new Node(), 3, 4, 90, 2, 2), Place(new Node(), 5, 4, 0, 4, 4));
        closed.Add(first);
        closed.Add(second);
        Assert.True(first.TryGetMatrixTo(second, out var matrix));
        // (1, 0) in the first node is (3, 6) in the parent: doubled, turned upwards and moved by
        // (3, 4). Seen from the second it is ((3 - 5) / 4, (6 - 4) / 4).
        Near(new(-0.5f, 0.5f, 0), Vector3.Transform(Vector3.UnitX, matrix));
        Assert.True(first.TryGetMatrixTo(closed, out matrix));
        Near(new(3, 6, 0), Vector3.Transform(Vector3.UnitX, matrix));
        // Two nodes without a common ancestor have no way between them.
        Assert.False(new Node().TryGetMatrixTo(first, out _));
    }

    [Fact]
    public void A_rectangle_keeps_its_anchors_under_a_new_parent_and_its_place_if_asked()
    {
        var small = new Node(rect: UiRect.Box(100, 100));
        var large = new Node(rect: UiRect.Box(400, 200, x: 50));
        var rect = UiRect.Fill(left: 10);
        var child = new Node(rect: rect);
        small.Add(child);

        var position = child.Position;
        child.SetParent(large);
        Near(position, child.Position);
        // The anchors span the whole parent, so the size follows the new one: 400 less the 10 at
        // the left, by 200. Keeping the place does not keep the size.
        Assert.Equal((Vector2.Zero, Vector2.One, new Vector2(390, 200)), (rect.AnchorMin, rect.AnchorMax, rect.Size));

        child.SetParent(small);
        var anchored = rect.AnchoredPosition;
        child.SetParent(large, keepWorldPlacement: false);
        // Without keeping the place, the offset from the anchors stays as it is and the rectangle
        // moves with its parent.
        Assert.Equal(anchored, rect.AnchoredPosition);
    }

    static Node Place(Node node, float x, float y, float turn, float scaleX, float scaleY)
    {
        node.LocalPosition = new(x, y, 0);
        node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turn * MathF.PI / 180);
        node.LocalScale = new(scaleX, scaleY, 1);
        return node;
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"Expected {expected}, found {actual}.");
}
