/*
 * Walks a font configuration's XML forward in one pass, without checking that it is well formed.
 * Each Read moves position past one node and publishes it through the properties, passing over
 * comments, declarations and blank text on the way. ReadElement only marks where the attributes
 * lie, and Attribute searches that range on demand, so it must be called before Read reaches the
 * next tag. Decode resolves the entities in texts and attribute values.
 */
using System.Globalization;
using System.Text;

namespace Halvane;

/// <summary>Reads the elements and texts of a font configuration, and skips whatever else is there.</summary>
sealed class AndroidFontsXml(string? text)
{
    public enum NodeKind { None, Element, EndElement, Text }

    readonly string source = text ?? "";
    int position, depth, attributesStart, attributesEnd;

    public NodeKind Kind { get; private set; }
    public string? Name { get; private set; }
    public string? Value { get; private set; }
    /// <summary>
    /// An element and its end tag report the same number, by which a caller can find the matching
    /// end: a family at 0 holds a font at 1, the font's text is at 2, and its end tag is at 1
    /// again.
    /// </summary>
    public int Depth { get; private set; }
    public bool IsEmptyElement { get; private set; }

    public bool Read()
    {
        // Each branch moves position forward, so the loop ends even on broken markup, such as a
        // comment that is never closed.
        while (position < source.Length)
        {
            if (source[position] != '<')
            {
                var run = TakeUntil("<", skip: 0);
                if (string.IsNullOrWhiteSpace(run)) continue;
                SetNode(NodeKind.Text, value: Decode(run));
            }
            else if (At("<!--"))
            {
                TakeUntil("-->", skip: 3);
                continue;
            }
            else if (At("<?"))
            {
                TakeUntil("?>", skip: 2);
                continue;
            }
            else if (At("<![CDATA["))
            {
                position += 9;
                // CDATA is literal, so entities in it aren't decoded, and blank content still
                // counts as a text.
                SetNode(NodeKind.Text, value: TakeUntil("]]>", skip: 3));
            }
            else if (At("<!"))
            {
                SkipDeclaration();
                continue;
            }
            else if (At("</")) ReadEndElement();
            else ReadElement();
            return true;
        }
        SetNode(NodeKind.None);
        return false;
    }

    void SetNode(NodeKind kind, string? name = null, string? value = null, bool isEmpty = false) =>
        (Kind, Name, Value, IsEmptyElement, Depth) = (kind, name, value, isEmpty, depth);

    bool At(string markup) => string.CompareOrdinal(source, position, markup, 0, markup.Length) == 0;

    /// <summary>What stands before the next end mark, or all that is left.</summary>
    string TakeUntil(string end, int skip)
    {
        var found = source.IndexOf(end, position, StringComparison.Ordinal);
        var taken = found < 0 ? source[position..] : source[position..found];
        position = found < 0 ? source.Length : found + skip;
        return taken;
    }

    void SkipDeclaration()
    {
        // Declarations can nest, as in a DOCTYPE with its own declarations inside, so the brackets
        // are counted and only the outermost closing one ends it.
        position += 2;
        for (var open = 1; open > 0 && position < source.Length; position++)
            open += source[position] switch { '<' => 1, '>' => -1, _ => 0 };
    }

    void ReadEndElement()
    {
        position += 2;
        var name = TakeName('>');
        TakeUntil(">", skip: 1);
        // Empties the range, so that Attribute finds nothing on an end tag.
        attributesStart = attributesEnd = position;
        // A stray end tag must not take the depth below 0.
        if (depth > 0) depth--;
        SetNode(NodeKind.EndElement, name);
    }

    void ReadElement()
    {
        position++;
        var name = TakeName('>', '/');
        attributesStart = position;
        char? quote = null;
        // A closing bracket inside quotes belongs to the value, and only the same kind of quote
        // ends that value.
        for (; position < source.Length; position++)
        {
            var c = source[position];
            if (quote is null && c == '>') break;
            if (quote is null && c is '"' or '\'') quote = c;
            else if (c == quote) quote = null;
        }
        attributesEnd = position;
        var isEmpty = attributesEnd > attributesStart && source[attributesEnd - 1] == '/';
        if (isEmpty) attributesEnd--;
        if (position < source.Length) position++;
        SetNode(NodeKind.Element, name, isEmpty: isEmpty);
        // Comes after SetNode, so the element reports its own level and its content one more. An
        // empty element has no end tag that would undo the step.
        if (!isEmpty) depth++;
    }

    string TakeName(params ReadOnlySpan<char> ends)
    {
        var start = position;
        while (position < source.Length && !char.IsWhiteSpace(source[position]) && !ends.Contains(source[position])) position++;
        return source[start..position];
    }

    /// <summary>Null when the element has no such attribute.</summary>
    public string? Attribute(string name)
    {
        var rest = source.AsSpan(attributesStart, attributesEnd - attributesStart).TrimStart();
        while (!rest.IsEmpty)
        {
            var end = 0;
            while (end < rest.Length && rest[end] != '=' && !char.IsWhiteSpace(rest[end])) end++;
            var found = rest[..end];
            rest = rest[end..].TrimStart();
            // A name without an equals sign ends the search, even when the wanted attribute would
            // come later.
            if (rest.IsEmpty || rest[0] != '=') return null;
            rest = rest[1..].TrimStart();
            if (rest.IsEmpty || rest[0] is not ('"' or '\'')) return null;

            var length = rest[1..].IndexOf(rest[0]);
            var value = length < 0 ? rest[1..] : rest.Slice(1, length);
            if (found.SequenceEqual(name)) return Decode(value.ToString());
            // Steps over the value and both quotes: a quoted 2 has length 1, so the rest begins at
            // index 3. A value without a closing quote has taken everything, which ends the loop.
            rest = length < 0 ? default : rest[(length + 2)..].TrimStart();
        }
        return null;
    }

    static string Decode(string text)
    {
        if (!text.Contains('&')) return text;
        var decoded = new StringBuilder(text.Length);
        var position = 0;
        while (text.IndexOf('&', position) is var start and >= 0 && text.IndexOf(';', start) is var end and >= 0)
        {
            decoded.Append(text, position, start - position);
            decoded.Append(DecodeEntity(text[(start + 1)..end]) ?? text[start..(end + 1)]);
            // Going on behind the semicolon keeps decoded text from being decoded again: an
            // escaped ampersand followed by "lt;" doesn't turn into a bracket.
            position = end + 1;
        }
        return decoded.Append(text, position, text.Length - position).ToString();
    }

    static string? DecodeEntity(string entity)
    {
        switch (entity)
        {
            case "amp": return "&";
            case "lt": return "<";
            case "gt": return ">";
            case "quot": return "\"";
            case "apos": return "'";
        }
        // Null makes Decode keep the entity as it was written.
        if (!entity.StartsWith('#')) return null;
        var isHexadecimal = entity.Length > 1 && entity[1] is 'x' or 'X';
        // Both #x41 and #65 give the letter A.
        var isNumber = isHexadecimal
            ? int.TryParse(entity.AsSpan(2), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var codePoint)
            : int.TryParse(entity.AsSpan(1), NumberStyles.Integer, CultureInfo.InvariantCulture, out codePoint);
        return isNumber && codePoint is >= 1 and <= 0x10FFFF ? char.ConvertFromUtf32(codePoint) : null;
    }
}
