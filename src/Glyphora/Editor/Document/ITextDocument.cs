namespace Halvane;

/// <summary>A text that can be read piece by piece.</summary>
public interface ITextDocument
{
    int CodepointCount { get; }

    /// <summary>The length in UTF-16 units.</summary>
    int CharCount { get; }

    /// <summary>Changes with every edit.</summary>
    int Version { get; }

    /// <summary>Copies as much of the range as fits, in UTF-16; returns the units copied.</summary>
    int CopyCodepointRange(int startCodepoint, int codepointCount, Span<char> destination);

    /// <summary>0 outside the text.</summary>
    int GetCodepointAt(int codepointIndex);
}

/// <summary>What can be done with any document.</summary>
public static class TextDocuments
{
    /// <summary>The code points from one place up to another, as far as there are any.</summary>
    public static string Read(this ITextDocument document, int start, int end)
    {
        (start, end) = (Math.Max(start, 0), Math.Min(end, document.CodepointCount));
        var chars = new char[Math.Max(0, end - start) * 2];
        return chars.Length == 0 ? "" : new(chars, 0, document.CopyCodepointRange(start, end - start, chars));
    }
}
