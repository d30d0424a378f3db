using Zarnock.Engine;

namespace Halvane;

public enum PaintRefKind : byte { Default, Color, Swatch }

/// <summary>Names a paint: by a colour, by a swatch of a library, or not at all, which leaves it to whoever paints.</summary>
public record struct PaintRef : IMarkupValue
{
    public PaintRefKind kind;
    public Color32 color;
    public string? swatch;

    public readonly bool IsDefault => kind == PaintRefKind.Default;

    public static PaintRef Solid(Color32 color) => new() { kind = PaintRefKind.Color, color = color };
    public static PaintRef Named(string? swatch) => new() { kind = PaintRefKind.Swatch, swatch = swatch };

    public readonly string ToToken() => kind switch
    {
        PaintRefKind.Swatch => swatch ?? "",
        PaintRefKind.Color => $"#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}",
        _ => "",
    };

    /// <summary>The name of a colour stays a name: a swatch may bear it too.</summary>
    public void FromToken(string? token) =>
        this = string.IsNullOrEmpty(token) ? default : ColorParsing.TryParseHex(token, out var parsed) ? Solid(parsed) : Named(token);
}
