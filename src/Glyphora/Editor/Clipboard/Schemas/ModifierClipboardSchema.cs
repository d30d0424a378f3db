using System.Net;

namespace Halvane;

/// <summary>What other programs call a modifier.</summary>
public sealed class ModifierClipboardSchema(
    ModifierHtmlSchema? html, ModifierMarkdownSchema? markdown, string? canonicalTagName, bool matchesSourceTagName = false)
{
    const string WhiteSpace = " \t\n\r";

    public ModifierHtmlSchema? Html { get; } = html;
    public ModifierMarkdownSchema? Markdown { get; } = markdown;
    public string? CanonicalTagName { get; } = canonicalTagName;

    /// <summary>One modifier serves several tags, and each is the element of its name.</summary>
    public bool MatchesSourceTagName { get; } = matchesSourceTagName;

    public static ModifierClipboardSchema DoHtml(string? open, string? close, params string[]? recognizedElements) =>
        new(new(open, close, recognizedElements), null, null);

    /// <summary>Written as the first of the elements.</summary>
    public static ModifierClipboardSchema HtmlInline(params string[] recognizedElements) => InlineFormatStyled(null, null, recognizedElements);

    public static ModifierClipboardSchema InlineFormat(string marker, params string[] recognizedElements) =>
        InlineFormatStyled(new(marker), null, recognizedElements);

    public static ModifierClipboardSchema InlineFormatStyled(
        ModifierMarkdownSchema? markdown, HtmlParameterExtractor? extractor, params string[] recognizedElements)
    {
        var name = Required(recognizedElements)[0];
        return new(new($"<{name}>", $"</{name}>", recognizedElements, extractor), markdown, name);
    }

    public static ModifierClipboardSchema MarkdownDelimited(string marker, string canonicalTagName) => new(null, new(marker), canonicalTagName);

    /// <summary>A property of CSS whose value is the parameter.</summary>
    public static ModifierClipboardSchema InlineStyle(string property, CssValueFormat format, params string[] extraElements)
    {
        var fromCss = CssValueConversion.FromCssConverter(format) ?? (static value => value);
        var toCss = CssValueConversion.ToCssConverter(format);
        return new(new(SpanWith(property, "{value}"), "</span>", ["span", .. extraElements], Extract, toCss), null, property);

        string? Extract(string element, string attributes) => ExtractCssProperty(attributes, property) is { } value ? fromCss(value) : null;
    }

    public static ModifierClipboardSchema InlineStyle(string property, params string[] extraElements) =>
        InlineStyle(property, CssValueFormat.Verbatim, extraElements);

    /// <summary>One value of a property of CSS.</summary>
    public static ModifierClipboardSchema InlineStyleValue(string property, string value, params string[] extraElements)
    {
        return new(new(SpanWith(property, value), "</span>", ["span", .. extraElements], Extract), null, value);

        string? Extract(string element, string attributes) => value.EqualsIgnoreCase(ExtractCssProperty(attributes, property)) ? "" : null;
    }

    /// <summary>An element with the parameter in an attribute.</summary>
    public static ModifierClipboardSchema InlineWithAttribute(
        string element, string attribute, string? canonicalTagName = null, ModifierMarkdownSchema? markdown = null) => new(
        new($"<{element} {attribute}=\"{{value}}\">", $"</{element}>", [element], (_, attributes) => ExtractAttribute(attributes, attribute)),
        markdown, canonicalTagName ?? element);

    public static ModifierClipboardSchema InlineMatchingElements(params string[] recognizedElements) =>
        new(new("<{tagName}>", "</{tagName}>", Required(recognizedElements)), null, null, matchesSourceTagName: true);

    /// <summary>For a style that an element has by its name unless its CSS says otherwise, and a span only when its CSS says so.</summary>
    internal static HtmlParameterExtractor Toggle(Func<string, bool> isOn, params string[] properties) => (element, attributes) =>
    {
        var value = properties.Select(property => ExtractCssProperty(attributes, property)).FirstOrDefault(found => found is not null);
        return (value is null ? !IsSpan(element) : isOn(value)) ? "" : null;
    };

    public static bool IsSpan(string? element) => "span".EqualsIgnoreCase(element);

    /// <summary>The value of an attribute, if it stands in quotes.</summary>
    public static string? ExtractAttribute(string? rawAttributes, string? name)
    {
        for (var rest = rawAttributes.AsSpan(); SkipToSign(ref rest, name, WhiteSpace, '=');)
            if (rest[1..].TrimStart(WhiteSpace) is [('"' or '\'') and var quote, .. var value] && value.IndexOf(quote) is >= 0 and var length)
                return WebUtility.HtmlDecode(value[..length].ToString());
        return null;
    }

    /// <summary>The number in an attribute.</summary>
    internal static int? ExtractNumber(string rawAttributes, string name)
    {
        var value = ValueOf(rawAttributes, name);
        return int.TryParse(value[..(value.IndexOfAnyExceptInRange('0', '9') is >= 0 and var end ? end : value.Length)], out var number) ? number : null;
    }

    /// <summary>How a table's cell says that it is aligned, or a paragraph in it: l, c or r; null where it doesn't.</summary>
    internal static char? ExtractAlignment(string rawAttributes) =>
        (ExtractCssProperty(rawAttributes, "text-align") is { } style ? style : ValueOf(rawAttributes, "align")) switch
        {
            var value when value.StartsWith("right", StringComparison.OrdinalIgnoreCase) => 'r',
            var value when value.StartsWith("center", StringComparison.OrdinalIgnoreCase) => 'c',
            var value when value.StartsWith("left", StringComparison.OrdinalIgnoreCase) => 'l',
            _ => null,
        };

    /// <summary>The attributes from the value of one on: offices write numbers and words without quotes.</summary>
    static ReadOnlySpan<char> ValueOf(string rawAttributes, string name)
    {
        var rest = rawAttributes.AsSpan();
        return SkipToSign(ref rest, name, WhiteSpace, '=') ? rest[1..].TrimStart(WhiteSpace + "\"'") : [];
    }

    public static string? ExtractCssProperty(string? rawAttributes, string? property)
    {
        var rest = ExtractAttribute(rawAttributes, "style").AsSpan();
        if (!SkipToSign(ref rest, property, WhiteSpace + ";", ':')) return null;
        return rest[1..(rest.IndexOf(';') is >= 0 and var end ? end : rest.Length)].Trim().ToString();
    }

    /// <summary>Moves on to the sign behind the next name that stands by itself and is followed by one.</summary>
    static bool SkipToSign(ref ReadOnlySpan<char> text, string? name, string separators, char sign)
    {
        if (string.IsNullOrEmpty(name)) return false;
        for (var i = 0; i < text.Length; i++)
        {
            if (i > 0 && !separators.Contains(text[i - 1]) || !text[i..].StartsWith(name, StringComparison.OrdinalIgnoreCase)) continue;
            var behind = text[(i + name.Length)..].TrimStart(WhiteSpace);
            if (!behind.StartsWith(sign)) continue;
            text = behind;
            return true;
        }
        return false;
    }

    static string SpanWith(string property, string value) => $"<span style=\"{property}:{value}\">";

    static string[] Required(string[]? recognizedElements) => recognizedElements is { Length: > 0 }
        ? recognizedElements
        : throw new ArgumentException("Must provide at least one element name.", nameof(recognizedElements));
}
