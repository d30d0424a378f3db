namespace Halvane;

/// <summary>What kind of thing lies on the clipboard, by its media type.</summary>
public readonly record struct ClipboardFormat
{
    public ClipboardFormat(string? identifier) => Identifier = identifier ?? "";

    public static ClipboardFormat PlainText => new("text/plain");
    public static ClipboardFormat Html => new("text/html");
    public static ClipboardFormat Url => new("text/uri-list");
    public static ClipboardFormat Markdown => new("text/markdown");

    /// <summary>A text with its markup, from one of our fields to another.</summary>
    public static ClipboardFormat GlyphoraSource => new("application/vnd.halvane.glyphora");
    public static ClipboardFormat Png => new("image/png");
    public static ClipboardFormat Jpeg => new("image/jpeg");
    public static ClipboardFormat Gif => new("image/gif");

    public string Identifier { get => field ?? ""; }

    public bool IsImage => Identifier.StartsWith("image/", StringComparison.Ordinal);

    public static ClipboardFormat Custom(string? identifier) => new(identifier);

    /// <summary>Knows a picture by its first bytes.</summary>
    public static bool TryDetectImage(ReadOnlySpan<byte> bytes, out ClipboardFormat format)
    {
        format = bytes switch
        {
            [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, ..] => Png,
            [0xFF, 0xD8, 0xFF, ..] => Jpeg,
            [0x47, 0x49, 0x46, 0x38, ..] => Gif,
            _ => default,
        };
        return format.IsImage;
    }

    public override string ToString() => Identifier;
}
