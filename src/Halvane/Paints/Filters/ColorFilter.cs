namespace Halvane;

/// <summary>One way to change colours. Those with a setting publish its changes.</summary>
[StateSource, StateHierarchy, TypeMenuSuffix("Filter")]
public abstract partial class ColorFilter
{
    /// <summary>How bright the eye finds a colour, in every channel.</summary>
    public static ColorMatrix LumaProjection { get; } = Rows(ColorMatrix.LumaR, ColorMatrix.LumaG, ColorMatrix.LumaB);

    public abstract ColorMatrix ToMatrix();

    /// <summary>0 is grey, 1 changes nothing.</summary>
    public static ColorMatrix Saturation(float amount) => ColorMatrix.Lerp(LumaProjection, ColorMatrix.Identity, amount);

    public override string ToString()
    {
        var name = GetType().Name;
        return name.Length > 6 && name.EndsWith("Filter", StringComparison.Ordinal) ? name[..^6] : name;
    }

    /// <summary>Multiplies every channel, then adds.</summary>
    protected static ColorMatrix Scale(float factor, float offset = 0) => new(new(factor, 0, 0, offset), new(0, factor, 0, offset), new(0, 0, factor, offset));

    static ColorMatrix Rows(float red, float green, float blue) => new(new(red, green, blue, 0), new(red, green, blue, 0), new(red, green, blue, 0));
}
