using Zarnock.Engine;

namespace Halvane;

/// <summary>What a selectable leaves to the editor above it.</summary>
interface ITextEditingLayer
{
    bool IsActive { get; }

    /// <summary>A finger that is dragged scrolls the text itself.</summary>
    bool ScrollsOnTouchDrag { get; }

    /// <returns>Whether it is editing now.</returns>
    bool Activate(bool showKeyboard);

    /// <summary>Where the caret goes for a place of the drawn text.</summary>
    int RenderedToCaret(int renderedCluster);

    Rect CaretLocalRect(int codepointIndex);

    void BeginPointerGesture();
}
