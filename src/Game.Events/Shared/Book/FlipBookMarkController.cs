/*
 * Keeps the bookmarks in page order and passes on their clicks as page numbers, which
 * EventBookFlipper takes up.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>The bookmarks of a book. Pressing one asks for its page.</summary>
public sealed class FlipBookMarkController : UiComponent
{
    public event Action<int>? MarkClicked;

    public List<FlipBookMark> Marks { get; } = [];

    public void Add(FlipBookMark mark, EventBookStyle? style)
    {
        // Taken before the mark is added, so the first gets 0. The click handler keeps this
        // number, so marks must not be reordered or removed later.
        var number = Marks.Count;
        Marks.Add(mark);
        Node.Add(mark.Node);
        mark.Init(number, style);
        mark.m_button.Clicked += () => MarkClicked?.Invoke(number);
    }

    public void Select(int markNumber)
    {
        foreach (var (i, mark) in Marks.Index()) mark.SetSelected(i == markNumber);
    }

    public void SetMarkCompleted(int markNumber, bool isCompleted) => Marks[markNumber].SetCompleted(isCompleted);
}
