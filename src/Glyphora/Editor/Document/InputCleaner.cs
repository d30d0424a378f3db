using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>Takes out of typed and pasted text what has no place in a document.</summary>
static class InputCleaner
{
    /// <summary>Drops control characters and halves of surrogate pairs; every end of a line becomes a line feed. A clean text comes back itself.</summary>
    /// <param name="text">The text.</param>
    /// <param name="keepsNewlines">False drops the ends of lines too.</param>
    /// <param name="annotations">Annotations of the text. They keep their characters.</param>
    public static string Sanitize(string text, bool keepsNewlines, List<SourceAnnotation>? annotations = null)
    {
        if (!NeedsSanitize(text, keepsNewlines)) return text;
        var clean = new StringBuilder(text.Length);
        List<int> places = [0];
        for (var i = 0; i < text.Length;)
        {
            var codepoint = Cleaned(text, i, keepsNewlines, out var size);
            if (codepoint == '\n') clean.Append('\n');
            else if (codepoint >= 0) clean.Append(text, i, size);
            places.Add(places[^1] + (codepoint >= 0 ? 1 : 0));
            i += size;
        }

        annotations?.RemoveAll(annotation => annotation.start < annotation.end && places[annotation.start] == places[annotation.end]);
        foreach (ref var annotation in CollectionsMarshal.AsSpan(annotations))
            (annotation.start, annotation.end) = (places[annotation.start], places[annotation.end]);
        return clean.ToString();
    }

    static bool NeedsSanitize(string text, bool keepsNewlines)
    {
        for (var i = 0; i < text.Length;)
        {
            if (Cleaned(text, i, keepsNewlines, out var size) != Utf16.DecodeAt(text, i, out _)) return true;
            i += size;
        }
        return false;
    }

    /// <summary>What becomes of the code point at a place; -1 for nothing.</summary>
    static int Cleaned(string text, int index, bool keepsNewlines, out int size)
    {
        var codepoint = Utf16.DecodeAt(text, index, out size);
        if (!keepsNewlines && UnicodeData.IsMandatoryBreakChar(codepoint)) return -1;
        if (codepoint == '\r') return UnicodeData.IsCrlfAt(text, index) ? -1 : '\n';
        return IsDisallowedControl(codepoint) || !Utf16.IsUnicodeScalar(codepoint) ? -1 : codepoint;
    }

    static bool IsDisallowedControl(int codepoint) => codepoint is (< ' ' and not ('\t' or '\n')) or UnicodeData.Delete;
}
