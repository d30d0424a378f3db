using Zarnock.Engine;

namespace Halvane;

public enum SpriteColorSource : byte
{
    /// <summary>The entry's colour.</summary>
    Original,

    /// <summary>The text's.</summary>
    Inherit,

    Override,
}

/// <summary>What a sprite is tinted with.</summary>
public record struct SpriteColorRef : IMarkupValue
{
    public SpriteColorSource source;
    public Color32 color;

    /// <summary>"i" or a colour. Anything else leaves the entry's.</summary>
    public static SpriteColorRef Parse(ReadOnlySpan<char> token) =>
        token is ['i' or 'I'] ? new() { source = SpriteColorSource.Inherit }
        : ColorParsing.TryParse(token, out var color) ? new() { source = SpriteColorSource.Override, color = color }
        : default;

    public readonly string ToToken() => source switch
    {
        SpriteColorSource.Override => PaintRef.Solid(color).ToToken(),
        SpriteColorSource.Inherit => "i",
        _ => "",
    };

    public void FromToken(string? token) => this = Parse(token);
}
