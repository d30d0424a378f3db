/*
 * Checks how a UiRect works out its size and position from its parent, anchors, pivot and size
 * delta, and when it tells components of a change. No test steps a frame, so a result must be
 * right as soon as a property is set. SizeListener writes down the size at each call it gets, and
 * the last test counts the entries.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.UI;

public sealed class UiRectTests
{
    [Fact]
    public void A_stretched_rectangle_follows_its_parent_and_a_corner_stays_in_its_corner()
    {
        var stretched = new UiRect { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = new(-20, -40) };
        var corner = new UiRect { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One, SizeDelta = new(10, 10) };
        var parent = new UiRect { SizeDelta = new(200, 100) };
        _ = new Node(rect: parent) { new Node(rect: stretched), new Node(rect: corner) };

        // The anchors span the whole parent, so the size is the parent's plus the delta: 200 - 20
        // and 100 - 40. The corner's pivot sits on the parent's far corner, half its size from the
        // centre.
        Assert.Equal(new Vector2(180, 60), stretched.Size);
        Assert.Equal(new Vector3(100, 50, 0), corner.Node.Position);

        parent.SizeDelta = new(400, 300);

        Assert.Equal(new Vector2(380, 260), stretched.Size);
        Assert.Equal(new Vector3(200, 150, 0), corner.Node.Position);
    }

    [Fact]
    public void Moving_one_corner_leaves_the_other_where_it_was()
    {
        var rect = new UiRect { AnchorMin = new(0.25f), AnchorMax = new(0.75f), Pivot = new(0.25f), SizeDelta = new(30, 40) };
        var max = rect.OffsetMax;

        rect.OffsetMin = new(-5, 8);

        Assert.Equal(new Vector2(-5, 8), rect.OffsetMin);
        Assert.Equal(max, rect.OffsetMax);
    }

    [Fact]
    public void Components_hear_of_a_new_size_or_pivot_once_and_only_when_it_is_new()
    {
        var listener = new SizeListener();
        var parent = new UiRect { SizeDelta = new(200, 100) };
        var root = new Node(rect: parent) { new Node(rect: UiRect.Fill(left: 10)) { listener } };
        new Scene("Test").Add(root);

        parent.SizeDelta = new(300, 100);
        parent.AnchoredPosition = new(5, 5);
        // Filling with 10 left free gives 300 - 10 = 290. Neither joining the scene nor the
        // parent's move may add an entry.
        Assert.Equal([new(290, 100)], listener.Sizes);

        for (var i = 0; i < 2; i++) listener.Rect.Pivot = new(0, 1);
        Assert.Equal(2, listener.Sizes.Count);
    }

    sealed class SizeListener : UiComponent
    {
        public List<Vector2> Sizes { get; } = [];

        protected override void OnRectSizeChanged() => Sizes.Add(Rect.Size);
    }
}
