namespace Halvane;

/// <summary>Reads a style's parameter from an element: null when the element doesn't have the style, empty when it has it without one.</summary>
public delegate string? HtmlParameterExtractor(string element, string rawAttributes);

/// <summary>Null for a value that can't be said the other way.</summary>
public delegate string? CssValueConverter(string? value);

/// <summary>How a modifier is written in HTML, and by what it is known there.</summary>
public sealed class ModifierHtmlSchema(
    string? openTagTemplate, string? closeTag, IReadOnlyList<string>? recognizedElements = null, HtmlParameterExtractor? extractParameter = null,
    CssValueConverter? toCss = null)
{
    /// <summary>May hold "{value}" for the parameter, and like the close tag "{tagName}" for the name of the field's own tag.</summary>
    public string OpenTagTemplate { get; } = openTagTemplate ?? "";
    public string CloseTag { get; } = closeTag ?? "";

    public IReadOnlyList<string> RecognizedElements { get; } =
        recognizedElements is { Count: > 0 } ? recognizedElements : [ExtractElementName(openTagTemplate)];

    public HtmlParameterExtractor? ExtractParameter { get; } = extractParameter;
    public CssValueConverter? ToCss { get; } = toCss;

    public bool HasValuePlaceholder => OpenTagTemplate.Contains("{value}");

    public static string ExtractElementName(string? openTag) =>
        string.Concat((openTag ?? "").SkipWhile(c => c != '<').Skip(1).TakeWhile(c => char.IsAsciiLetterOrDigit(c) || c == '-')).ToLowerInvariant();

    internal bool Recognizes(string? element) => !string.IsNullOrEmpty(element) && RecognizedElements.Contains(element, StringComparer.OrdinalIgnoreCase);
}
