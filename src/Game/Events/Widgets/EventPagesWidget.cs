/*
 * Lays pages side by side in a scroll area and keeps a paginator in step with it. A click on a dot
 * changes the page in the scroll area, whose PageChanged then selects the dot and informs
 * listeners.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events;

/// <summary>Pages to swipe through, and below them a dot for each, which shows where one is and leads there.</summary>
public sealed class EventPagesWidget : UiComponent
{
    [Wired] internal HorizontalScrollSnap m_scrollSnap = null!;
    [Wired] internal BasePaginatorWidget m_paginator = null!;
    /// <summary>
    /// Needed before the first AddPage, since each page's place and the content's width are
    /// reckoned from it.
    /// </summary>
    internal float m_pageWidth;

    public event Action<int>? PageChanged;

    public int Count => m_scrollSnap.m_pagesCount;
    public int CurrentPage => m_scrollSnap.CurrentPage;

    /// <param name="page">Fills the room of a page.</param>
    /// <param name="isCompleted">Its dot is a tick.</param>
    public void AddPage(Node page, bool isCompleted = false)
    {
        var content = m_scrollSnap.m_scrollRect.Content!;
        var place = new UiRect { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = new(m_pageWidth, 0) };
        // Count is still the old one here: at a width of 800 the third page starts at 1600.
        place.AnchoredPosition = new(m_pageWidth * Count, 0);
        content.Node.Add(new Node("Page", rect: place) { page });
        // Raises the count in passing, so the content becomes 2400 wide and the new page's index
        // is Count - 1 below.
        content.SizeDelta = new(m_pageWidth * ++m_scrollSnap.m_pagesCount, 0);
        m_paginator.AddPages(1);
        m_paginator.SetPageCompleted(Count - 1, isCompleted);
        m_paginator.SelectPage(CurrentPage);
        // A single page needs no dots.
        m_paginator.Node.ActiveSelf = Count > 1;
    }

    public void SelectPage(int index) => m_scrollSnap.ChangePage(index);

    protected override void OnAwake()
    {
        m_scrollSnap.PageChanged += OnPageChanged;
        m_paginator.OnPageClickedEvent += SelectPage;
    }

    void OnPageChanged(int index)
    {
        m_paginator.SelectPage(index);
        PageChanged?.Invoke(index);
    }
}
