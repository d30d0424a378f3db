/*
 * Keeps a table from the exact type of a modifier to its clipboard schema, filled with the
 * built-in ones before its first use and open to more through Register. An accepted schema goes
 * into a dictionary, where GetSchema looks it up, and into a list, which Entries shows in order.
 * Register adds to both under one lock, so they hold the same types.
 */
using System.Globalization;
using Zarnock.Engine;
using static Halvane.ModifierClipboardSchema;

namespace Halvane;

/// <summary>For each type of modifier, how it is written in HTML and Markdown. A type derived from another has no share in that one's entry.</summary>
public static class ClipboardModifierBindMap
{
    /// <summary>
    /// Numeric weights count as bold from here on: 600 and 700 do, 500 doesn't.
    /// </summary>
    const int LightestBoldWeight = 600;

    public readonly record struct BindEntry(Type ModifierType, ModifierClipboardSchema Schema);

    static readonly Lock gate = new();
    /// <summary>
    /// Entries wraps this list without copying it, so later registrations show there. It must stand
    /// above Entries, as static initializers run from top to bottom.
    /// </summary>
    static readonly List<BindEntry> entries = [];
    static readonly Dictionary<Type, ModifierClipboardSchema> byType = [];

    static ClipboardModifierBindMap()
    {
        // A value that is found outweighs the element's name: a b element with font-weight:normal
        // isn't bold, one without the property is.
        var bold = Toggle(
            static value => Has(value, "bold") || int.TryParse(value, CultureInfo.InvariantCulture, out var weight) && weight >= LightestBoldWeight,
            "font-weight");
        var italic = Toggle(static value => Has(value, "italic") || Has(value, "oblique"), "font-style");

        Register<BoldModifier>(InlineFormatStyled(new("**", "**", "__"), bold, "b", "strong", "span"));
        Register<ItalicModifier>(InlineFormatStyled(new("*", "*", "_"), italic, "i", "em", "span"));
        Register<UnderlineModifier>(InlineFormatStyled(null, Decoration("underline"), "u", "ins", "span"));
        Register<StrikethroughModifier>(InlineFormatStyled(new("~~"), Decoration("line-through"), "s", "del", "strike", "span"));
        Register<ColorModifier>(InlineStyle("color", CssValueFormat.Color));
        Register<AlphaModifier>(InlineStyle("opacity", CssValueFormat.Opacity));
        Register<SizeModifier>(InlineStyle("font-size", CssValueFormat.Length));
        Register<FontModifier>(InlineStyle("font-family"));
        Register<LinkModifier>(InlineWithAttribute("a", "href", "link", ModifierMarkdownSchema.LinkSyntax));
        Register<LanguageModifier>(InlineWithAttribute("span", "lang", "lang"));
        Register<LineHeightModifier>(InlineStyle("line-height", CssValueFormat.LineHeight));
        Register<CharacterSpacingModifier>(InlineStyle("letter-spacing", CssValueFormat.Length));
        // This has no canonical name; Register takes it only because it matches by the source
        // tag's name.
        Register<ScriptPositionModifier>(InlineMatchingElements("sup", "sub"));
        Register<SmallCapsModifier>(InlineStyleValue("font-variant", "small-caps"));
        Register<FontFeatureModifier>(InlineStyle("font-feature-settings"));
        Register<LowercaseModifier>(InlineStyleValue("text-transform", "lowercase"));
        Register<UppercaseModifier>(InlineStyleValue("text-transform", "uppercase"));

        static bool Has(string value, string word) => value.Contains(word, StringComparison.OrdinalIgnoreCase);
        // Toggle goes by the first property that is present, so text-decoration counts only where
        // text-decoration-line is missing. "underline line-through" turns on both styles, as each
        // looks for its own word.
        static HtmlParameterExtractor Decoration(string line) => Toggle(value => Has(value, line), "text-decoration-line", "text-decoration");
    }

    /// <summary>In the order of their registration.</summary>
    public static IReadOnlyList<BindEntry> Entries { get; } = entries.AsReadOnly();

    public static ModifierClipboardSchema? GetSchema(BaseModifier? modifier) => GetSchema(modifier?.GetType());

    public static ModifierClipboardSchema? GetSchema(Type? modifierType) => modifierType is null ? null : byType.GetValueOrDefault(modifierType);

    /// <summary>The first schema of a type is the one that counts.</summary>
    public static void Register<T>(ModifierClipboardSchema? schema) where T : BaseModifier
    {
        // A schema from DoHtml ends here as well, having neither a name nor the flag.
        if (schema is null or { CanonicalTagName: null or "", MatchesSourceTagName: false })
        {
            Log.Warning($"[Glyphora] Clipboard schema for {typeof(T).Name} rejected: it declares neither CanonicalTagName nor MatchesSourceTagName, "
                + "so the paste gate cannot match it against the field's styles.");
            return;
        }
        lock (gate)
            if (byType.TryAdd(typeof(T), schema)) entries.Add(new(typeof(T), schema));
    }
}
