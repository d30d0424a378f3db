namespace Halvane;

/// <summary>
/// Tags in angle brackets: «&lt;name&gt;…&lt;/name&gt;», «&lt;name=parameter&gt;», «&lt;name #label&gt;», «&lt;name #label=parameter&gt;» and, for a
/// single thing put into the text, «&lt;name/&gt;». All that follows the equals sign is the parameter. What looks almost like a tag stays text. A parameter
/// that ends in a slash goes in quotes: «&lt;link="https://a.b/"&gt;». Quotes around all of it belong to the tag: where the modifier takes several values, and one
/// has a comma, that has quotes of its own, as in «&lt;name='"one, two",3'&gt;».
/// </summary>
public abstract class TagParseRule : ParseRule
{
    readonly record struct OpenTag(int OpenStart, int OpenEnd, string? Parameter, string? Label);

    readonly Stack<OpenTag> openTags = new(8);

    readonly TagCloses closes = new();
    string? identityKey, identityValue;

    /// <summary>Without the brackets. A lower-case name is read in capitals too.</summary>
    public abstract string? TagName { get; }

    /// <summary>The tag never has a closing one.</summary>
    public virtual bool IsVoid => false;

    public override string? Identity => CachedIdentity("tag:", TagName, ref identityKey, ref identityValue);
    public override bool CanWrap => !IsVoid && !string.IsNullOrEmpty(TagName);
    public override string? SourceToken => TagName;
    public override string MarkupTriggers => "<";
    public override string TypingTriggers => "<>";

    public override void Reset()
    {
        openTags.Clear();
        closes.Reset();
    }

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        var name = TagName;
        if (string.IsNullOrEmpty(name) || text[index] != '<') return index;
        if (TryOpen(text, index, name, closes, out var openEnd, out var parameter, out var label, out var isThing))
        {
            if (isThing)
                results.Add(ParsedRange.SelfClosing(index, openEnd, UnicodeData.ObjectReplacementCharacterString, parameter, label));
            else openTags.Push(new(index, openEnd, parameter, label));
            return openEnd;
        }
        if (!TryScanCloseTag(text, index, name, out var closeEnd)) return index;
        if (IsVoid) results.Add(ParsedRange.SelfClosing(index, closeEnd, ""));
        else if (openTags.TryPop(out var tag)) AddPair(tag, index, closeEnd, results);
        else return index;
        return closeEnd;
    }

    bool TryOpen(ReadOnlySpan<char> text, int index, ReadOnlySpan<char> name, TagCloses closes,
        out int openEnd, out string? parameter, out string? label, out bool isThing)
    {
        var isTag = TryScanOpenTag(text, index, name, closes, out openEnd, out parameter, out label, out isThing);
        isThing |= isTag && IsVoid;
        return isTag && !(isThing && ReachesFurtherTag(text[(index + 1)..openEnd]));
    }

    /// <summary>
    /// A thing takes the place of its tag. When somebody deletes the bracket that ends one, all up to that of the next tag would be gone from view, so it is text.
    /// </summary>
    static bool ReachesFurtherTag(ReadOnlySpan<char> tag)
    {
        var quote = '\0';
        foreach (var c in tag)
            if (quote != '\0') quote = c == quote ? '\0' : quote;
            else if (c is '"' or '\'') quote = c;
            else if (c is '<' or '\n') return true;
        return false;
    }

    public override void Finalize(ReadOnlySpan<char> text, PooledList<ParsedRange> results)
    {
        while (openTags.TryPop(out var tag)) AddPair(tag, text.Length, text.Length, results);
    }

    static void AddPair(OpenTag tag, int closeStart, int closeEnd, PooledList<ParsedRange> results) =>
        results.Add(new(tag.OpenStart, tag.OpenEnd, closeStart, closeEnd, tag.Parameter) { label = tag.Label });

    public override string? Apply(string content, string? parameter) => CanWrap ? $"<{TagName}{Written(parameter)}>{content}</{TagName}>" : null;

    public override string? SelfClosing(string? parameter) => string.IsNullOrEmpty(TagName) ? null : $"<{TagName}{Written(parameter, isThing: true)}/>";

    /// <summary>In quotes where it would otherwise end the tag, keep it from ending, or lose quotes or spaces of its own.</summary>
    static string Written(string? parameter, bool isThing = false) => parameter switch
    {
        null or "" => "",
        _ when !parameter.EndsWith('/') && !(isThing && ReachesFurtherTag(parameter)) && new TagCloses().Find(parameter + ">", 0) == parameter.Length
            && ExtractParameter(parameter, 0, parameter.Length) == parameter => "=" + parameter,
        _ when parameter.Contains('"') && !parameter.Contains('\'') => $"='{parameter}'",
        _ => $"=\"{parameter.Replace('"', '\'')}\"",
    };

    /// <summary>What an opening tag of this rule names its range; null for nothing.</summary>
    internal string? LabelIn(string tag) => TryScanOpenTag(tag, 0, TagName, new(), out _, out _, out var label, out _) ? label : null;

    /// <summary>Puts a label into an opening tag that has none.</summary>
    internal string WithLabel(string tag, string? label) => label is null ? tag : tag.Insert(1 + TagName!.Length, " #" + label);

    internal override bool IsTagAt(ReadOnlySpan<char> text, int index) => text[index] == '<' && TagName is { Length: > 0 } name
        && (TryOpen(text, index, name, new(), out _, out _, out _, out _) || TryScanCloseTag(text, index, name, out _));

    internal static bool NameMatches(ReadOnlySpan<char> text, int index, ReadOnlySpan<char> name)
    {
        if (index + name.Length > text.Length) return false;
        for (var i = 0; i < name.Length; i++)
        {
            var c = text[index + i];
            if (c != name[i] && !(char.IsAsciiLetterUpper(c) && (c | 0x20) == name[i])) return false;
        }
        return true;
    }

    /// <summary>Reads an open tag whose bracket stands at the index.</summary>
    internal static bool TryScanOpenTag(ReadOnlySpan<char> text, int index, ReadOnlySpan<char> name, TagCloses closes,
        out int openEnd, out string? parameter, out string? label, out bool selfClosing)
    {
        (openEnd, parameter, label, selfClosing) = (index, null, null, false);
        var position = index + 1 + name.Length;
        if (position >= text.Length || !NameMatches(text, index + 1, name)) return false;

        if (text[position] == ' ')
        {
            var start = position + 2;
            if (start >= text.Length || text[position + 1] != '#') return false;
            position = start;
            while (position < text.Length && IsLabelChar(text[position])) position++;
            if (position == start || position == text.Length) return false;
            label = text[start..position].ToString();
        }

        switch (text[position])
        {
            case '>':
                openEnd = position + 1;
                return true;
            case '/' when position + 1 < text.Length && text[position + 1] == '>':
                (openEnd, selfClosing) = (position + 2, true);
                return true;
            case '=' when closes.Find(text, position + 1) is >= 0 and var close:
                openEnd = close + 1;
                selfClosing = close > position + 1 && text[close - 1] == '/';
                parameter = ExtractParameter(text, position + 1, selfClosing ? close - 1 : close);
                return true;
            default:
                return false;
        }
    }

    internal static bool TryScanCloseTag(ReadOnlySpan<char> text, int index, ReadOnlySpan<char> name, out int closeEnd)
    {
        closeEnd = index + name.Length + 3;
        return closeEnd <= text.Length && text[index + 1] == '/' && text[closeEnd - 1] == '>' && NameMatches(text, index + 2, name);
    }

    /// <summary>The first closing tag; -1 without one.</summary>
    internal static int FindCloseTag(ReadOnlySpan<char> text, int from, ReadOnlySpan<char> tag)
    {
        for (var i = from; i < text.Length && text[i..].IndexOf("</") is >= 0 and var next; i++)
        {
            i += next;
            if (TryScanCloseTag(text, i, tag, out _)) return i;
        }
        return -1;
    }

    internal static string ExtractParameter(ReadOnlySpan<char> text, int start, int end)
    {
        var parameter = text[start..end].Trim();
        return (parameter is ['"', .., '"'] or ['\'', .., '\''] ? parameter[1..^1] : parameter).ToString();
    }

    internal static bool IsLabelChar(char c) => char.IsLetter(c) || char.IsDigit(c) || c is '_' or '-';
}
