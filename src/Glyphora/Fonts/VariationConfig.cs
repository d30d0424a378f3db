namespace Halvane;

public enum AxisValueMode : byte { Absolute, Percent, Delta }

/// <summary>A position on one axis: as it is, in percent of the font's own default, or added to it.</summary>
public struct AxisValue(float value, AxisValueMode mode = AxisValueMode.Absolute)
{
    public float value = value;
    public AxisValueMode mode = mode;
}

[Flags]
public enum AxisMask : byte { None = 0, Wght = 1, Wdth = 2, Ital = 4, Slnt = 8, Opsz = 16 }

/// <summary>Requested positions on the five registered axes. A value that is no finite number counts as not set.</summary>
public struct VariationConfig : IEquatable<VariationConfig>
{
    public AxisValue wght, wdth, ital, slnt, opsz;
    public AxisMask mask;

    /// <summary>The value of an axis, in the order of the mask's bits.</summary>
    public readonly AxisValue this[int i] => i switch { 0 => wght, 1 => wdth, 2 => ital, 3 => slnt, 4 => opsz, _ => default };

    public readonly bool Equals(VariationConfig other)
    {
        if (mask != other.mask) return false;
        for (var i = 0; i < FontVariation.AxisCount; i++)
        {
            if (((int)mask >> i & 1) == 0) continue;
            AxisValue a = this[i], b = other[i];
            var isSet = float.IsFinite(a.value);
            if (isSet != float.IsFinite(b.value) || isSet && (a.mode != b.mode || a.value != b.value)) return false;
        }
        return true;
    }

    public override readonly bool Equals(object? obj) => obj is VariationConfig other && Equals(other);

    public override readonly int GetHashCode()
    {
        var hash = new HashCode();
        hash.Add(mask);
        for (var i = 0; i < FontVariation.AxisCount; i++)
        {
            if (((int)mask >> i & 1) == 0) continue;
            var axis = this[i];
            hash.Add(float.IsFinite(axis.value) ? axis.value : 0);
            if (float.IsFinite(axis.value)) hash.Add(axis.mode);
        }
        return hash.ToHashCode();
    }
}
