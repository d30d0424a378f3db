using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>A session's text as the platform sees it, in UTF-16 units.</summary>
public interface ITextInputContext
{
    int CharCount { get; }

    /// <summary>The text to start the platform with.</summary>
    string InitialText { get; }

    /// <returns>How many units were copied.</returns>
    int CopyCharRange(int charStart, int charLength, Span<char> destination);

    (int Start, int Length) GetCharSelection();

    void SelectCharRange(int charStart, int charLength);

    /// <summary>Where the range's first line lies on the screen.</summary>
    bool TryGetCharRangeRect(int charStart, int charLength, out Rect rect);

    /// <summary>The index that is nearest to a point of the screen, or -1.</summary>
    int HitTestChar(Vector2 screenPoint);

    /// <summary>Answers the platform's question for a boundary of a word, line or paragraph; -1 for none.</summary>
    int TokenizerQuery(int charIndex, int granularity, int direction, int action);

    /// <summary>1 for left to right, 2 for right to left, 0 where it isn't known.</summary>
    int WritingDirection(int charIndex);
}
