using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>What becomes of the ends of lines in a text that is put into a field.</summary>
enum LineEnds
{
    Kept,
    Dropped,

    /// <summary>One between two words becomes a space.</summary>
    Joined,
}

/// <summary>Takes out of typed and pasted text what has no place in a document.</summary>
static class InputCleaner
{
    /// <summary>Drops control characters and halves of surrogate pairs; every end of a line becomes a line feed. A clean text comes back itself.</summary>
    /// <param name="text">The text.</param>
    /// <param name="lineEnds">What becomes of the ends of lines.</param>
    /// <param name="annotations">Annotations of the text. They keep their characters.</param>
    public static string Sanitize(string text, LineEnds lineEnds, List<SourceAnnotation>? annotations = null)
    {
        if (!NeedsSanitize(text, lineEnds)) return text;
        var clean = new StringBuilder(text.Length);
        List<int> places = [0];
        for (var i = 0; i < text.Length;)
        {
            var codepoint = Cleaned(text, i, lineEnds, out var size);
            if (codepoint is '\n' or ' ') clean.Append((char)codepoint);
            else if (codepoint >= 0) clean.Append(text, i, size);
            places.Add(places[^1] + (codepoint >= 0 ? 1 : 0));
            i += size;
        }

        annotations?.RemoveAll(annotation => annotation.start < annotation.end && places[annotation.start] == places[annotation.end]
            || lineEnds is not LineEnds.Kept && BringsLineEnds(annotation));
        foreach (ref var annotation in CollectionsMarshal.AsSpan(annotations))
            (annotation.start, annotation.end) = (places[annotation.start], places[annotation.end]);
        return clean.ToString();
    }

    static bool NeedsSanitize(string text, LineEnds lineEnds)
    {
        for (var i = 0; i < text.Length;)
        {
            if (Cleaned(text, i, lineEnds, out var size) != Utf16.DecodeAt(text, i, out _)) return true;
            i += size;
        }
        return false;
    }

    /// <summary>What becomes of the code point at a place; -1 for nothing.</summary>
    static int Cleaned(string text, int index, LineEnds lineEnds, out int size)
    {
        var codepoint = Utf16.DecodeAt(text, index, out size);
        if (lineEnds is not LineEnds.Kept && UnicodeData.IsMandatoryBreakChar(codepoint))
            return lineEnds is LineEnds.Joined && PartsWords(text, index) ? ' ' : -1;
        if (codepoint == '\r') return UnicodeData.IsCrlfAt(text, index) ? -1 : '\n';
        return IsDisallowedControl(codepoint) || !Utf16.IsUnicodeScalar(codepoint) ? -1 : codepoint;
    }

    /// <summary>Whether the markup would be read as a line end again, as that of a table would.</summary>
    static bool BringsLineEnds(in SourceAnnotation annotation) =>
        annotation.IsOfTable || annotation.IsAtomic && annotation.replacement?.Any(static c => UnicodeData.IsMandatoryBreakChar(c)) == true;

    /// <summary>Of several line ends in a row, only the last does.</summary>
    static bool PartsWords(string text, int lineEnd)
    {
        if (lineEnd + 1 == text.Length || char.IsWhiteSpace(text[lineEnd + 1])) return false;
        while (lineEnd > 0 && UnicodeData.IsMandatoryBreakChar(text[lineEnd - 1])) lineEnd--;
        return lineEnd > 0 && !char.IsWhiteSpace(text[lineEnd - 1]);
    }

    static bool IsDisallowedControl(int codepoint) => codepoint is (< ' ' and not ('\t' or '\n')) or UnicodeData.Delete;
}
