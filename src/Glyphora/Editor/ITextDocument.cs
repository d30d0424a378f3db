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
