/*
 * Translates the parameters of modifiers to CSS values and back, as strings. Two methods pick the
 * function for a format, and ModifierClipboardSchema.InlineStyle builds its schemas with them.
 * Lengths and colour channels go through SplitLength, which parts a number from its unit, while
 * opacity relies on AlphaModifier.ParseAlpha.
 */
using System.Globalization;

namespace Halvane;

public enum CssValueFormat { Verbatim, Length, LineHeight, Color, Opacity }

/// <summary>Between the parameters of modifiers and the values of CSS. Each gives null for what it can't say.</summary>
public static class CssValueConversion
{
    /// <summary>
    /// So 12pt becomes 16px. A rem counts as 16px whatever the source page sets for its root:
    /// 1.5rem becomes 24px.
    /// </summary>
    const float PixelsPerPoint = 4f / 3, PixelsPerRootEm = 16;

    /// <summary>Null where the parameter is the value.</summary>
    public static CssValueConverter? ToCssConverter(CssValueFormat format) => format switch
    {
        CssValueFormat.Length or CssValueFormat.LineHeight => LengthToCss,
        CssValueFormat.Opacity => OpacityToCss,
        _ => null,
    };

    /// <summary>
    /// For null, InlineStyle puts in a function that returns the value unchanged.
    /// </summary>
    public static CssValueConverter? FromCssConverter(CssValueFormat format) => format switch
    {
        CssValueFormat.Length => LengthFromCss,
        CssValueFormat.LineHeight => LineHeightFromCss,
        CssValueFormat.Color => ColorFromCss,
        CssValueFormat.Opacity => OpacityFromCss,
        _ => null,
    };

    /// <summary>A bare number with a sign is relative, which CSS has no form for.</summary>
    public static string? LengthToCss(string? parameter) => SplitLength(parameter = parameter?.Trim()) switch
    {
        (_, "%" or "em" or "px") => parameter,
        (_, "") when parameter![0] is not ('+' or '-') => parameter + "px",
        _ => null,
    };

    public static string? LengthFromCss(string? value) => FromCssLength(value?.Trim(), unitOfBareNumber: "px");

    /// <summary>
    /// A bare line height is a multiple of the font size: 1.5 becomes 1.5em, where LengthFromCss
    /// would give 1.5px.
    /// </summary>
    public static string? LineHeightFromCss(string? value) => FromCssLength(value?.Trim(), unitOfBareNumber: "em");

    /// <summary>Names and hexadecimal forms stay as they are.</summary>
    public static string? ColorFromCss(string? value)
    {
        value = value?.Trim();
        if (string.IsNullOrEmpty(value)) return null;
        if (!value.StartsWith("rgb", StringComparison.OrdinalIgnoreCase)) return value;
        var (open, close) = (value.IndexOf('('), value.LastIndexOf(')'));
        if (open < 0 || close < open) return null;

        // Splitting at all three signs reads the comma form as well as rgb(255 0 0 / 50%).
        var parts = value[(open + 1)..close].Split([',', ' ', '/'], StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < 3 || (Channel(parts[0], 1), Channel(parts[1], 1), Channel(parts[2], 1)) is not ({ } red, { } green, { } blue)) return null;
        // Alpha of 0.5 gives 127.5, rounded to 128, so rgba(255,0,0,0.5) becomes #FF000080. Full
        // or unreadable alpha leaves six digits.
        return parts.Length > 3 && Channel(parts[3], 255) is < 255 and var alpha ? $"#{red:X2}{green:X2}{blue:X2}{alpha:X2}" : $"#{red:X2}{green:X2}{blue:X2}";
    }

    public static string? OpacityToCss(string? parameter) =>
        AlphaModifier.ParseAlpha(parameter.AsSpan().Trim(), out var alpha) ? Format(Math.Clamp(alpha, 0, 1)) : null;

    /// <summary>
    /// An accepted value keeps its own spelling and isn't clamped, unlike in OpacityToCss.
    /// </summary>
    public static string? OpacityFromCss(string? value) => value?.Trim() is [not '#', ..] trimmed && AlphaModifier.ParseAlpha(trimmed, out _) ? trimmed : null;

    static string? FromCssLength(string? value, string unitOfBareNumber) => SplitLength(value) switch
    {
        (_, "px" or "em" or "%") => value,
        (var number, "pt") => Format(number * PixelsPerPoint) + "px",
        (var number, "rem") => Format(number * PixelsPerRootEm) + "px",
        (var number, "") => Format(number) + unitOfBareNumber,
        _ => null,
    };

    /// <summary>
    /// The scale applies to bare numbers only; a percentage is a share of 255. Clamping keeps each
    /// channel within two hexadecimal digits.
    /// </summary>
    static int? Channel(string text, float scale) => SplitLength(text) switch
    {
        (var number, "%") => (int)Math.Clamp(MathF.Round(number * 255 / 100), 0, 255),
        (var number, "") => (int)Math.Clamp(MathF.Round(number * scale), 0, 255),
        _ => null,
    };

    static (float Number, string Unit)? SplitLength(string? text)
    {
        if (text is null) return null;
        // Walks back over the unit: "12PX" gives 12 and "px", while "auto" leaves no number and so
        // gives null.
        var end = text.Length;
        while (end > 0 && (char.IsAsciiLetter(text[end - 1]) || text[end - 1] == '%')) end--;
        // A number too large for a float parses as infinity, which IsFinite turns away.
        return float.TryParse(text.AsSpan(0, end), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? (number, text[end..].ToLowerInvariant())
            : null;
    }

    /// <summary>
    /// Rounds to three decimals at most, with a point in every culture: 10pt becomes 13.333px.
    /// </summary>
    static string Format(float number) => number.ToString("0.###", CultureInfo.InvariantCulture);
}
