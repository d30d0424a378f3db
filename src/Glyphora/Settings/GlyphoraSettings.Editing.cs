using System.Numerics;

namespace Halvane;

// Editing and gestures. Who needs these reads them at that moment: nothing is told when they change.
partial class GlyphoraSettings
{
    public const float DefaultUndoCoalesceTimeout = 0.5f;
    public const int DefaultUndoMemoryLimitBytes = 1 << 20;
    public const float DefaultLongPressDuration = 0.5f;
    public const float DefaultDragSlop = 10;
    public const float DefaultMultiTapWindow = 0.3f;
    public const float DefaultMultiTapSlop = 100;
    public const float DefaultMultiClickInterval = 0.5f;
    public const float DefaultMultiClickSlop = 8;

    float caretBlinkTimeout = 0;
    float caretBlinkInterval = 0.5f;
    float caretWidthPercent = 6;
    [PaddingBox] Vector4 caretPadding = default;
    float undoCoalesceTimeout = DefaultUndoCoalesceTimeout;
    int undoMemoryLimit = DefaultUndoMemoryLimitBytes;
    float longPressDuration = DefaultLongPressDuration;
    float dragSlop = DefaultDragSlop;
    float multiTapWindow = DefaultMultiTapWindow;
    float multiTapSlop = DefaultMultiTapSlop;
    float multiClickInterval = DefaultMultiClickInterval;
    float multiClickSlop = DefaultMultiClickSlop;

    /// <summary>How long the caret blinks after the last input, in seconds; 0 for ever.</summary>
    public static float CaretBlinkTimeout => Current.caretBlinkTimeout;

    /// <summary>How long the caret is seen and then not, in seconds.</summary>
    public static float CaretBlinkInterval => Current.caretBlinkInterval;

    /// <summary>In percent of the line's height, as <see cref="CaretPadding"/>: left, bottom, right, top.</summary>
    public static float CaretWidthPercent => Current.caretWidthPercent;
    public static Vector4 CaretPadding => Current.caretPadding;

    /// <summary>
    /// Edits of one kind that follow each other in so many seconds are undone together. A word is one kind, and the spaces and punctuation behind it are another:
    /// each is a step. What a program does within <see cref="GlyphoraEditable.BeginUndoStep"/> is one step, whatever it is.
    /// </summary>
    public static float UndoCoalesceTimeout => Current.undoCoalesceTimeout;

    /// <summary>How much text, with its styles, a field remembers for undoing; 0 for no limit.</summary>
    public static int UndoMemoryLimitBytes
    {
        get => Current.undoMemoryLimit;
        set
        {
            if (InstanceSilent is { } settings) settings.undoMemoryLimit = value;
        }
    }

    /// <summary>Seconds that make a press a long one.</summary>
    public static float LongPressDuration => Current.longPressDuration;

    // Distances are in points of 1/160 inch.

    /// <summary>The way from which on a press is a drag.</summary>
    public static float DragSlopDp => Current.dragSlop;

    /// <summary>How soon and how near taps must follow each other to count as one gesture.</summary>
    public static float MultiTapWindow => Current.multiTapWindow;
    public static float MultiTapSlopDp => Current.multiTapSlop;

    /// <summary>The same for clicks of a mouse.</summary>
    public static float MultiClickInterval
    {
        get => Current.multiClickInterval;
        set
        {
            if (InstanceSilent is { } settings) settings.multiClickInterval = value;
        }
    }

    public static float MultiClickSlopDp
    {
        get => Current.multiClickSlop;
        set
        {
            if (InstanceSilent is { } settings) settings.multiClickSlop = value;
        }
    }
}
