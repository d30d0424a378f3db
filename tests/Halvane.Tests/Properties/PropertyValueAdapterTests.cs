/*
 * Pins down how property values are blended, boxed and read back for each type. Most tests go
 * through the Lerp helper, which fetches the adapter for T and calls it with a share that may lie
 * outside 0 to 1. The rest check that boxes keep their exact type and that adapters are shared
 * instances.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Properties;

public sealed class PropertyValueAdapterTests
{
    enum Small : byte { None, High = 200 }

    static T Lerp<T>(T a, T b, float t) => PropertyValueAdapters.Get<T>().Lerp(a, b, t);

    /// <summary>
    /// Halves go to the even neighbour: 1.5 gives 2, 0.5 gives 0. Results past the range stop at
    /// its end, and NaN gives 0. As a double, 0.1f is slightly over 0.1, hence 100,000,001 and not
    /// 100,000,000.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 0.5f, 2), InlineData(0, 1, 0.5f, 0), InlineData(0, -3, 0.5f, -2)]
    [InlineData(0, int.MaxValue, 2, int.MaxValue), InlineData(int.MinValue, int.MaxValue, 0.5f, 0)]
    [InlineData(0, 1_000_000_000, 0.1f, 100_000_001), InlineData(1, 2, float.NaN, 0)]
    public void Whole_numbers_round_to_even_and_stop_at_their_ends(int a, int b, float t, int expected) => Assert.Equal(expected, Lerp(a, b, t));

    [Fact]
    public void Wide_numbers_blend_exactly()
    {
        // Here the share acts as exactly 0.1, as it does once converted to decimal; in double the
        // result would be off by more than a million.
        Assert.Equal(100_000_000_000_000, Lerp(0, 1_000_000_000_000_000L, 0.1f));
        // Half of the largest ulong ends in 7.5 and rounds to the even 8.
        Assert.Equal(9223372036854775808, Lerp(ulong.MaxValue, 0UL, 0.5f));
        Assert.Equal(0UL, Lerp(10UL, 0UL, 2));
        // Infinity has no decimal form, so it throws where a share of 2 is merely cut off at the
        // range.
        Assert.Throws<OverflowException>(() => Lerp(0L, 1L, float.PositiveInfinity));
    }

    [Fact]
    public void Each_kind_blends_its_own_way()
    {
        Assert.Equal(5, Lerp(1f, 3f, 2));
        // The blend is a + (b - a) * t: next to 100,000,000 the 0.1 is lost in the difference, so
        // even a share of 1 gives 0.
        Assert.Equal(0, Lerp(100_000_000f, 0.1f, 1));
        Assert.Equal((byte)255, Lerp((byte)100, (byte)200, 2));
        Assert.Equal(new Vector2(20, -8), Lerp(Vector2.Zero, new Vector2(10, -4), 2));
        Assert.Equal(new Vector2Int(0, 2), Lerp(new Vector2Int(0, 1), new Vector2Int(1, 2), 0.5f));
        // Alpha is set to 255 on the result to keep it out of the comparison.
        Assert.Equal(new Color32(128, 254, 0, 255), Lerp(new Color32(0, 254, 0, 200), new Color32(255, 255, 1, 255), 0.5f) with { A = 255 });
        Assert.Equal(new Rect(5, 0, 0, 10), Lerp(new Rect(0, 0, 10, 10), new Rect(10, 0, -10, 10), 0.5f));
        // Text cannot be mixed, so it switches at one half; NaN is not below one half and takes
        // the second value.
        Assert.Equal(("a", "b", "b"), (Lerp("a", "b", 0.4999999f), Lerp("a", "b", 0.5f), Lerp("a", "b", float.NaN)));
    }

    /// <summary>
    /// 128.5 would round to the even 128, but going through fractions of 255 in float leaves it a
    /// little higher, so 129 comes out.
    /// </summary>
    [Fact]
    public void Colours_blend_as_shares_of_255() =>
        Assert.Equal(new Color32(129, 0, 0, 255), Lerp(new Color32(128, 0, 0, 255), new Color32(129, 0, 0, 255), 0.5f));

    [Fact]
    public void A_box_takes_over_the_value_of_another()
    {
        var node = new Node("place");
        var (number, place) = (new PropertyBox<int>(), new PropertyBox<EngineObject?>());
        Assert.True(((IStateMemberReplay)number).ReplayStateMember(new PropertyBox<int>(5), PropertyBox<int>.Members.Value));
        Assert.True(((IStateMemberReplay)place).ReplayStateMember(new PropertyBox<EngineObject?>(node), PropertyBox<EngineObject?>.Members.Value));
        Assert.Equal((5, node), (number.Value, place.Value));
    }

    /// <summary>
    /// The turn is brought into the range above -180 up to 180 and added to the start, so the
    /// result is not wrapped: 350 to 10 is +20 and passes 360. Exactly half a turn goes the
    /// positive way.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 0.5f, 360), InlineData(10, 350, 0.5f, 0), InlineData(0, -180, 0.5f, 90), InlineData(0, 720, 1, 0), InlineData(0, 181, 1, -179)]
    public void A_placement_turns_the_shorter_way(float a, float b, float t, float expected) =>
        Assert.Equal(expected, Lerp(new RectPlacement { rotation = a }, new RectPlacement { rotation = b }, t).rotation);

    [Fact]
    public void A_box_is_read_only_as_what_it_was_written_as()
    {
        var five = PropertyValueAdapters.Get<int>().Write(5);

        Assert.Equal(5, PropertyValueAdapters.Get<int>().Read(five));
        // A box is matched by type with no numeric conversion, while a box of a class can be read
        // as its base class.
        Assert.Throws<InvalidCastException>(() => PropertyValueAdapters.Get<long>().Read(five));
        Assert.Throws<NullReferenceException>(() => PropertyValueAdapters.Get<int>().Read(null));

        var node = new Node("node");
        var box = PropertyValueAdapters.Get<Node>().Write(node);
        Assert.Same(node, PropertyValueAdapters.Get<EngineObject>().Read(box));
        Assert.Throws<InvalidCastException>(() => PropertyValueAdapters.Get<Component>().Read(box));
    }

    [Fact]
    public void Enumerations_are_boxed_as_long_and_optional_values_as_what_they_hold()
    {
        var small = PropertyValueAdapters.Declared<Small>();
        // 200 does not fit a signed byte, so this also shows that the value is widened without a
        // sign.
        Assert.Equal(200L, PropertyValueAdapters.Get<long>().Read(small.Write(Small.High)));
        Assert.Equal(Small.High, small.Read(small.Write(Small.High)));
        Assert.Same(small, PropertyValueAdapters.Get<Small>());

        var optional = PropertyValueAdapters.Nullable(PropertyValueAdapters.Get<int>());
        Assert.Same(optional, PropertyValueAdapters.Declared<int?>());
        Assert.Null(optional.DefaultValue);
        // With one side null there is nothing to blend, so the value switches at one half; with
        // both present it blends as int.
        Assert.Equal((null, 5, 3), (optional.Lerp(null, 5, 0.3f), optional.Lerp(null, 5, 0.5f), optional.Lerp(2, 4, 0.5f)));

        var error = Assert.Throws<NotSupportedException>(PropertyValueAdapters.Get<TimeSpan>);
        Assert.Equal("No property value adapter is declared for System.TimeSpan.", error.Message);
    }
}
