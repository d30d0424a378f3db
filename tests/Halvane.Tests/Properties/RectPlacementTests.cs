/*
 * Checks how a placement of anchors, size, pivot and rotation becomes a rectangle inside its
 * parent, and when it counts as filling that parent.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Properties;

public sealed class RectPlacementTests
{
    /// <summary>
    /// In the second case the anchor point is (100, 50); adding (10, -5) and taking off the full
    /// 100 by 40 for a pivot of one gives (10, 5). In the fifth, width 100 - 200 is negative: the
    /// left edge lands at 50 + 50 = 100 and the width stops at 0. In the last, a quarter turn swaps
    /// the parent's sides to 100 by 200 before 20 is added.
    /// </summary>
    public static TheoryData<RectPlacement, Rect, Rect> Cases => new()
    {
        { RectPlacement.Fill, new(10, 20, 100, 50), new(10, 20, 100, 50) },
        {
            new() { anchorMin = new(0.5f), anchorMax = new(0.5f), sizeDelta = new(100, 40), pivot = Vector2.One, anchoredPosition = new(10, -5) }, new(0, 0, 200, 100),
            new(10, 5, 100, 40)
        },
        { new() { anchorMax = new(0.5f, 1), sizeDelta = new(-10), pivot = new(0.5f) }, new(0, 0, 200, 100), new(5, 5, 90, 90) },
        { new() { anchorMin = Vector2.One }, new(0, 0, 100, 50), new(0, 0, 100, 50) },
        { RectPlacement.Fill with { sizeDelta = new(-200, 0) }, new(0, 0, 100, 50), new(100, 0, 0, 50) },
        { RectPlacement.Fill with { rotation = -90, sizeDelta = new(20, 0) }, new(0, 0, 200, 100), new(40, -50, 120, 200) },
    };

    [Theory, MemberData(nameof(Cases))]
    public void It_resolves_inside_its_parent(RectPlacement placement, Rect parent, Rect expected)
    {
        var resolved = placement.Resolve(parent);

        Assert.True((resolved.Position - expected.Position).Length() + (resolved.Size - expected.Size).Length() < 1e-3f, $"{resolved}");
    }

    [Fact]
    public void Filling_the_parent_allows_for_rounding_but_not_for_a_turn()
    {
        Assert.True((RectPlacement.Fill with { pivot = default, anchoredPosition = new(0.000005f, 0) }).IsFill);
        Assert.False((RectPlacement.Fill with { anchoredPosition = new(0.00001f, 0) }).IsFill);
        Assert.False((RectPlacement.Fill with { rotation = 0.0001f }).IsFill);
        // All anchors at zero describe a point, not the whole parent.
        Assert.False(default(RectPlacement).IsFill);
    }
}
