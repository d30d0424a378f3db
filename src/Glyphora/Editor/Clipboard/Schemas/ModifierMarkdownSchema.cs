namespace Halvane;

public enum MarkdownSyntaxKind { Wrap, Link }

/// <summary>How a modifier is written in Markdown.</summary>
public sealed class ModifierMarkdownSchema(string? openMarker, string? closeMarker, params IReadOnlyList<string>? aliasMarkers)
{
    public ModifierMarkdownSchema(string? marker) : this(marker, marker) { }

    public ModifierMarkdownSchema(MarkdownSyntaxKind kind) : this("", "") => Kind = kind;

    public static ModifierMarkdownSchema LinkSyntax { get; } = new(MarkdownSyntaxKind.Link);

    public string OpenMarker { get; } = openMarker ?? "";
    public string CloseMarker { get; } = closeMarker ?? "";

    /// <summary>Other markers that are read as the same.</summary>
    public IReadOnlyList<string> AliasMarkers { get; } = aliasMarkers ?? [];

    public MarkdownSyntaxKind Kind { get; }
}
