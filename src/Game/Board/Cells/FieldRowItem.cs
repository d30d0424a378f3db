/*
 * Holds the words of one board row and tracks whether the row can be seen in the scroll view
 * around it. Init subscribes to that scroll view; from then on each scroll, and each
 * RebuildLayout, tests the row against the viewport again. Deinitialize and destruction both end
 * the subscription.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

/// <summary>A row of words.</summary>
public class FieldRowItem : UiComponent
{
    [Wired] internal HorizontalManualLayoutGroup m_layoutGroup = null!;

    ScrollRect? m_scrollRect;

    public UiRect RectTransform => Rect;
    public List<WordController> Words { get; } = [];

    /// <summary>Some of the row can be seen.</summary>
    public bool IsVisible { get; private set; } = true;

    /// <param name="scrollRect">The board scrolls in it.</param>
    public void Init(ScrollRect scrollRect)
    {
        // Drops an earlier subscription first, so a second Init neither attaches the handler twice
        // nor leaves it on a former scroll view.
        StopListening();
        m_scrollRect = scrollRect;
        IsVisible = true;
        scrollRect.ValueChanged += OnScrolled;
        UpdateVisibility();
    }

    public void UpdateVisibility()
    {
        // With no scroll view, before Init or after Deinitialize, the last value stays.
        if (m_scrollRect is not null) IsVisible = Rect.IsRectCoveredAnotherRect(m_scrollRect.Viewport);
    }

    public void AddWord(WordController word)
    {
        word.SetParent(Rect, worldPositionStays: false);
        Words.Add(word);
    }

    public virtual void UpdateSize(SymbolsConfig symbolsConfig)
    {
        SetSpacing(symbolsConfig.WordSpacing);
        Rect.SetLength(1, symbolsConfig.DefaultSize.Y);
    }

    public void SetSpacing(float spacing) => m_layoutGroup.Spacing = spacing;

    public void RebuildLayout()
    {
        m_layoutGroup.Recalculate();
        UpdateVisibility();
    }

    public void Deinitialize()
    {
        StopListening();
        Node.LocalScale = Vector3.One;
        // Empties the list only; the words stay children of this node until something else moves
        // them.
        Words.Clear();
    }

    protected override void OnDestroyed() => StopListening();

    void OnScrolled(Vector2 position) => UpdateVisibility();

    void StopListening()
    {
        if (m_scrollRect is not null) m_scrollRect.ValueChanged -= OnScrolled;
        m_scrollRect = null;
    }
}
