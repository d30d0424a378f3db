using System.Globalization;

namespace Halvane;

public enum ItalicMode : byte
{
    /// <summary>An italic face where the font has one, else the same face leant by as much as the font says.</summary>
    Auto,
    /// <summary>The same face, leant by <see cref="ItalicStyle.slant"/>.</summary>
    Synthetic,
    /// <summary>The same face, leant by as much as the font says.</summary>
    FontSlant,
    RealOnly,
}

/// <summary>How text is made italic. In markup: "f", "r", a number for a slant, or nothing.</summary>
public struct ItalicStyle(ItalicMode mode, int slant = 0) : IEquatable<ItalicStyle>
{
    public ItalicMode mode = mode;

    /// <summary>How far the top leans to the right, in percent of the height.</summary>
    public int slant = slant;

    public static ItalicStyle FromToken(ReadOnlySpan<char> token) => token switch
    {
        ['f' or 'F'] => new(ItalicMode.FontSlant),
        ['r' or 'R'] => new(ItalicMode.RealOnly),
        _ => ParameterReader.ParseFloat(token, out var slant) ? new(ItalicMode.Synthetic, (int)MathF.Round(slant)) : default,
    };

    public readonly string ToToken() => mode switch
    {
        ItalicMode.Synthetic => slant.ToString(CultureInfo.InvariantCulture),
        ItalicMode.FontSlant => "f",
        ItalicMode.RealOnly => "r",
        _ => "",
    };

    public readonly bool Equals(ItalicStyle other) => mode == other.mode && slant == other.slant;
    public override readonly bool Equals(object? obj) => obj is ItalicStyle other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(mode, slant);

    public static bool operator ==(ItalicStyle a, ItalicStyle b) => a.Equals(b);
    public static bool operator !=(ItalicStyle a, ItalicStyle b) => !a.Equals(b);
}
