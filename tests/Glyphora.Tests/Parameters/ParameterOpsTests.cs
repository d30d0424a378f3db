/*
 * Checks the arithmetic and the parsing that ParameterOps offers for each value type. The rows
 * hold boxed values, so Call closes a generic helper over the runtime type of one argument and
 * invokes it by reflection. Mix, Sum, Product and Parse then ask ParameterOps.For for that type's
 * operations and hand back a boxed result. Types without an operation must say so and throw when
 * it is used anyway.
 */
using System.Numerics;
using Halvane.Tests.Modifiers;
using Zarnock.Engine;

namespace Halvane.Tests.Parameters;

public sealed class ParameterOpsTests
{
    /// <summary>
    /// Numbers extrapolate beyond weight 1, while color channels are clamped to 255. Halves of
    /// integers go to the even neighbor: 2.5 becomes 2 and 3.5 becomes 4. Weight 1 gives the target
    /// exactly, even from NaN. Values that can't be blended, such as 10px and 2em, switch only at
    /// weight 1, but a default length takes on the target's unit.
    /// </summary>
    static readonly UnitValue s_tenPixels = UnitValue.Absolute(10), s_twoEm = UnitValue.Em(2);

    /// <summary>Each row: from, to, weight, what lies there.</summary>
    public static TheoryData<object, object, float, object> Mixtures => new()
    {
        { 0f, 10f, 1.5f, 15f },
        { float.NaN, 10f, 1f, 10f },
        { float.NaN, 10f, 0.5f, float.NaN },
        { 0, 5, 0.5f, 2 },
        { 0, 7, 0.5f, 4 },
        { Vector2.Zero, new Vector2(2, 4), 0.5f, new Vector2(1, 2) },
        { new Vector2(float.NaN), new Vector2(2, 4), 1f, new Vector2(2, 4) },
        { new Color32(0, 0, 0), new Color32(255, 255, 255), 0.5f, new Color32(128, 128, 128) },
        { new Color32(0, 0, 0), new Color32(255, 10, 0), 2f, new Color32(255, 20, 0) },
        { s_tenPixels, UnitValue.Absolute(20), 0.5f, UnitValue.Absolute(15) },
        { s_tenPixels, s_twoEm, 0.99f, s_tenPixels },
        { s_tenPixels, s_twoEm, 1f, s_twoEm },
        { default(UnitValue), s_twoEm, 0.5f, UnitValue.Em(1) },
        { new UnitVector2(Vector2.One, UnitKind.Em), new UnitVector2(Vector2.Zero, UnitKind.Em), 0.5f, new UnitVector2(new(0.5f), UnitKind.Em) },
        { false, true, 0.999f, false },
        { false, true, float.NaN, true },
        { Nib.Solid, Nib.Wavy, 1f, Nib.Wavy },
        { "a", "b", 0.5f, "a" },
        { 1.5m, 2.5m, 0.5f, 1.5m },
    };

    [Theory]
    [MemberData(nameof(Mixtures))]
    public void Values_mix(object from, object to, float weight, object expected) => Assert.Equal(expected, Call(nameof(Mix), from, to, weight));

    /// <summary>Each row: a value, another, their sum, their product; null where the type has none.</summary>
    public static TheoryData<object, object, object?, object?> Combinations => new()
    {
        { 3f, 4f, 7f, 12f },
        { int.MaxValue, 2, int.MinValue + 1, -2 },
        { new Vector2(1, 2), new Vector2(3, 4), new Vector2(4, 6), new Vector2(3, 8) },
        { new Color32(128, 255, 0), new Color32(128, 128, 128), null, new Color32(64, 128, 0) },
        { s_tenPixels, UnitValue.Absolute(2), UnitValue.Absolute(12), null },
        { s_tenPixels, s_twoEm, s_twoEm, null },
        { s_twoEm, s_tenPixels, s_tenPixels, null },
        { new UnitVector2(Vector2.One, UnitKind.Em), new UnitVector2(Vector2.One, UnitKind.Absolute), new UnitVector2(Vector2.One, UnitKind.Absolute), null },
        { true, true, null, null },
        { Nib.Double, Nib.Double, null, null },
        { "a", "b", null, null },
    };

    /// <summary>
    /// Integers wrap on overflow. Color channels multiply as fractions of 255, so 128 by 128 gives
    /// 64. Lengths in different units can't be summed, and the second one wins: 10px and 2em give
    /// 2em.
    /// </summary>
    [Theory]
    [MemberData(nameof(Combinations))]
    public void Values_combine_where_that_makes_sense(object a, object b, object? sum, object? product)
    {
        Assert.Equal(sum, Call(nameof(Sum), a, b));
        Assert.Equal(product, Call(nameof(Product), a, b));
    }

    /// <summary>
    /// Enum names are read without regard to case and may be shortened where that is unambiguous: w
    /// is Wavy, but d begins both Double and Dotted and is refused. A quoted empty token is no
    /// value for a string either.
    /// </summary>
    [Theory]
    [InlineData("no", true, true, false)]
    [InlineData("maybe", true, false, true)]
    [InlineData("w", Nib.Solid, true, Nib.Wavy)]
    [InlineData("d", Nib.Solid, false, Nib.Solid)]
    [InlineData("DOTTED", Nib.Solid, true, Nib.Dotted)]
    [InlineData("\"\"", "kept", false, "kept")]
    [InlineData("'a, b'", "kept", true, "a, b")]
    [InlineData("+5", 3, true, 5)]
    [InlineData("five", 3, false, 3)]
    public void A_token_that_is_no_value_keeps_the_fallback(string token, object fallback, bool isRead, object expected) =>
        Assert.Equal((isRead, expected), Call(nameof(Parse), token, fallback));

    [Fact]
    public void A_type_without_tokens_leaves_them_to_others()
    {
        var reader = new ParameterReader("1,2");
        Assert.False(ParameterOps.For<decimal>().TryParse(ref reader, 7, out var value));
        Assert.Equal(7, value);
        // The failed parse must not consume anything, or the next reader would get 2 instead of 1.
        Assert.True(reader.Next(out var token));
        Assert.Equal("1", token);
        Assert.Same(ParameterOps.For<Nib>(), ParameterOps.For<Nib>());
    }

    /// <summary>
    /// The type comes from the first argument, except for Parse, where the token stands first and
    /// the fallback decides. The helpers must stay static and non-public to be found by these
    /// flags.
    /// </summary>
    static object? Call(string method, params object[] arguments) =>
        typeof(ParameterOpsTests).GetMethod(method, System.Reflection.BindingFlags.Static | System.Reflection.BindingFlags.NonPublic)!
            .MakeGenericMethod(arguments[method == nameof(Parse) ? 1 : 0].GetType()).Invoke(null, arguments);

    static T Mix<T>(T from, T to, float weight) => ParameterOps.For<T>().Lerp(from, to, weight);

    static object? Sum<T>(T a, T b)
    {
        var ops = ParameterOps.For<T>();
        if (!ops.CanAdd)
        {
            Assert.Throws<NotSupportedException>(() => ops.Add(a, b));
            return null;
        }
        // The identity must leave any value unchanged, including 2em, although a sum of different
        // units otherwise takes the second operand.
        Assert.Equal(a, ops.Add(a, ops.AddIdentity));
        return ops.Add(a, b);
    }

    static object? Product<T>(T a, T b)
    {
        var ops = ParameterOps.For<T>();
        if (!ops.CanMultiply)
        {
            Assert.Throws<NotSupportedException>(() => ops.Multiply(a, b));
            return null;
        }
        Assert.Equal(a, ops.Multiply(a, ops.MultiplyIdentity));
        return ops.Multiply(a, b);
    }

    static (bool, object) Parse<T>(string token, T fallback)
    {
        var reader = new ParameterReader(token);
        // The value is returned on failure too, because it must then equal the fallback.
        var isRead = ParameterOps.For<T>().TryParse(ref reader, fallback, out var value);
        return (isRead, value!);
    }
}
