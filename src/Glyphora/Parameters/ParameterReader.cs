using System.Globalization;
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Reads parameters one after the other. Behind each token written for a range stands the default one of the same place. A read that fails
/// gives the caller's default and goes on to the next place all the same.
/// </summary>
public ref struct ParameterReader
{
    const float MaxMagnitude = 1e7f;

    ReadOnlySpan<char> explicitRemaining;
    ReadOnlySpan<char> defaultRemaining;
    bool lastTokenIsSet;

    public ParameterReader(ReadOnlySpan<char> text) => explicitRemaining = text;
    public ParameterReader(string? text) : this(text.AsSpan()) { }

    public ParameterReader(ReadOnlySpan<char> explicitText, ReadOnlySpan<char> defaultText)
    {
        explicitRemaining = explicitText;
        defaultRemaining = defaultText;
    }

    public readonly bool IsEmpty => explicitRemaining.IsEmpty && defaultRemaining.IsEmpty;

    public bool Next(out ReadOnlySpan<char> token) => Next(out token, out _);

    /// <summary>False at the end. A token is set when it holds something or is quoted.</summary>
    public bool Next(out ReadOnlySpan<char> token, out bool isSet)
    {
        token = default;
        isSet = lastTokenIsSet = false;
        if (IsEmpty) return false;

        explicitRemaining = explicitRemaining[ParameterTokenizer.Next(explicitRemaining, ',', out var written)..];
        defaultRemaining = defaultRemaining[ParameterTokenizer.Next(defaultRemaining, ',', out var fallback)..];
        token = ParameterTokenizer.Decode(written, out _, out isSet);
        if (!isSet) token = ParameterTokenizer.Decode(fallback, out _, out isSet);
        lastTokenIsSet = isSet;
        return true;
    }

    public readonly bool TryPeek(out ReadOnlySpan<char> token)
    {
        var copy = this;
        return copy.Next(out token);
    }

    /// <summary>Shows the next token if it is set; a place without one is passed over.</summary>
    public bool TryPeekOptional(out ReadOnlySpan<char> token)
    {
        var copy = this;
        if (!copy.Next(out token, out var isSet) || isSet) return isSet;
        this = copy;
        return false;
    }

    public static bool ParseFloat(ReadOnlySpan<char> text, out float value)
    {
        const NumberStyles style = NumberStyles.Float;
        if (float.TryParse(text, style, CultureInfo.InvariantCulture, out value) && MathF.Abs(value) <= MaxMagnitude) return true;
        value = 0;
        return false;
    }

    public static bool ParseInt(ReadOnlySpan<char> text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    public bool NextFloat(out float value, float @default = 0)
    {
        if (Next(out var token) && ParseFloat(token, out value)) return true;
        value = @default;
        return false;
    }

    public bool NextInt(out int value, int @default = 0)
    {
        if (Next(out var token) && ParseInt(token, out value)) return true;
        value = @default;
        return false;
    }

    /// <summary>Two numbers with a space between them; one that can't be read keeps its default.</summary>
    public bool NextVector2(out Vector2 value, Vector2 @default = default)
    {
        value = @default;
        if (!Next(out var token) || token.IsEmpty) return false;
        Split(token, out var x, out var y);
        if (ParseFloat(x, out var number)) value.X = number;
        if (ParseFloat(y, out number)) value.Y = number;
        return true;
    }

    public bool NextColor(out Color32 value, Color32 @default = default)
    {
        if (Next(out var token) && ColorParsing.TryParse(token, out value)) return true;
        value = @default;
        return false;
    }

    public bool NextEnum<T>(out T value, T @default = default) where T : struct, Enum => NextName(out value, @default);

    /// <summary>For code that knows that it has an enumeration, but can't tell the compiler.</summary>
    internal bool NextName<T>(out T value, T @default)
    {
        value = @default;
        if (!Next(out var token) || token.IsEmpty) return false;
        if (!token.TryMatchEnum(EnumCache<T>.Names, EnumCache<T>.InitialIndex(token[0]), out var index)) return false;
        value = EnumCache<T>.Values[index];
        return true;
    }

    /// <summary>A number with an optional unit behind it. With a sign and no unit it is a change, where plain numbers are pixels.</summary>
    public static bool TryParseUnit(ReadOnlySpan<char> token, UnitKind defaultUnit, out float value, out UnitKind unit)
    {
        unit = defaultUnit;
        foreach (var (name, kind) in UnitNames.All)
        {
            if (name.Length >= token.Length || !token.EndsWith(name, StringComparison.OrdinalIgnoreCase)) continue;
            unit = kind;
            return ParseFloat(token[..^name.Length], out value);
        }
        if (defaultUnit == UnitKind.Absolute && (token.StartsWith('+') || token.Length > 1 && token[0] == '-')) unit = UnitKind.Delta;
        return ParseFloat(token, out value);
    }

    public bool NextUnitFloat(out float value, out UnitKind unit, float @default = 0) =>
        NextUnitFloat(out value, out unit, UnitValue.Absolute(@default));

    public bool NextUnitFloat(out float value, out UnitKind unit, UnitValue fallback)
    {
        if (Next(out var token) && TryParseUnit(token, fallback.unit, out value, out unit)) return true;
        (value, unit) = (fallback.value, fallback.unit);
        return false;
    }

    public bool NextUnitVector2(out Vector2 value, out UnitKind unit, Vector2 @default = default) =>
        NextUnitVector2(out value, out unit, @default, UnitKind.Absolute);

    public bool NextUnitVector2(out Vector2 value, out UnitKind unit, UnitVector2 fallback) =>
        NextUnitVector2(out value, out unit, fallback.value, fallback.unit);

    /// <summary>Two numbers with a space between them. A vector is in em when either number is, else in pixels.</summary>
    public bool NextUnitVector2(out Vector2 value, out UnitKind unit, Vector2 @default, UnitKind defaultUnit)
    {
        (value, unit) = (@default, defaultUnit);
        if (!Next(out var token) || token.IsEmpty) return false;
        Split(token, out var x, out var y);
        if (TryParseUnit(x, defaultUnit, out var number, out var unitX)) value.X = number;
        var unitY = defaultUnit;
        if (!y.IsEmpty)
        {
            if (TryParseUnit(y, defaultUnit, out number, out unitY)) value.Y = number;
        }
        else if ((unitY = unitX) == UnitKind.Em != (defaultUnit == UnitKind.Em)) value.Y = 0; // means nothing in the other unit
        unit = unitX == UnitKind.Em || unitY == UnitKind.Em ? UnitKind.Em : UnitKind.Absolute;
        return true;
    }

    public bool NextString(out string? value)
    {
        value = Next(out var token) && lastTokenIsSet ? token.ToString() : null;
        return value is not null;
    }

    static void Split(ReadOnlySpan<char> token, out ReadOnlySpan<char> first, out ReadOnlySpan<char> second)
    {
        var space = token.IndexOf(' ');
        first = (space < 0 ? token : token[..space]).Trim();
        second = space < 0 ? default : token[(space + 1)..].Trim();
    }
}
