/*
 * Pins down which values ValueEquality counts as unchanged, where floats, nulls and references
 * make that less than obvious, and how Color32Equality hashes a colour. Check asks in both
 * directions, so the answer must also be symmetric.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Sorting;

public sealed class ValueEqualityTests
{
    [Fact]
    public void Knows_when_a_value_changed()
    {
        Check(true, new Color32(10, 20, 30, 40), new Color32(10, 20, 30, 40));
        Check(false, new Color32(10, 20, 30, 40), new Color32(10, 20, 30, 41));
        Check(true, float.NaN, -float.NaN);
        Check(true, 0.0, -0.0);
        // A vector with NaN in it differs even from its equal, unlike a lone float or the Color,
        // Quaternion, Rect and tuple below.
        Check(false, new Vector2(float.NaN, 0), new Vector2(float.NaN, 0));
        Check(false, new Vector3(0, 0, float.NaN), new Vector3(0, 0, float.NaN));
        Check(false, new Vector4(0, 0, 0, float.NaN), new Vector4(0, 0, 0, float.NaN));
        // Negative zero has other bits than zero, so comparing raw bytes would fail here.
        Check(true, new Vector2(0, 0), new Vector2(-0f, 0));
        Check(true, new Color(float.NaN, 0, 0), new Color(float.NaN, 0, 0));
        Check(true, new Quaternion(0, float.NaN, 0, 1), new Quaternion(0, float.NaN, 0, 1));
        Check(true, new Rect(0, 0, float.NaN, 1), new Rect(0, 0, float.NaN, 1));
        Check(true, (1, 2, float.NaN, 0f), (1, 2, float.NaN, 0f));
        Check(true, (Rect?)null, null);
        Check(false, (Rect?)null, default(Rect));
        Check(true, (string?)null, null);
        Check(false, null, "");
        Check(true, "text", new string("text"));
    }

    static void Check<T>(bool same, T left, T right)
    {
        Assert.Equal(same, ValueEquality<T>.Same(left, right));
        Assert.Equal(same, ValueEquality<T>.Same(right, left));
    }

    /// <summary>
    /// Red is the lowest byte: 10 + 20 × 256 + 30 × 65,536 + 40 × 16,777,216 = 673,059,850. An
    /// alpha of 128 sets just the sign bit, hence int.MinValue.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 0, 1)]
    [InlineData(10, 20, 30, 40, 673_059_850)]
    [InlineData(0, 0, 0, 128, int.MinValue)]
    public void A_colours_hash_is_its_four_bytes(byte r, byte g, byte b, byte a, int hash) =>
        Assert.Equal(hash, Color32Equality.Instance.GetHashCode(new Color32(r, g, b, a)));
}
