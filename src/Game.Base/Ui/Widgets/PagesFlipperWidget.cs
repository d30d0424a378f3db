using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Turns pages by two buttons, with a row of dots that shows where one is. Of many pages it shows those around the present one.</summary>
public sealed class PagesFlipperWidget : UIWidget
{
    const float EdgeScale = 0.6f;

    [Wired] internal UIButtonWidget m_previousPageButton = null!, m_nextPageButton = null!;
    [Wired] internal HorizontalManualLayoutGroup m_markersLayoutGroup = null!;
    /// <summary>How many dots are shown on either side of the present one.</summary>
    internal int m_markersVisibleOffset = 6;
    internal Color m_activePageColor = Kit.Teal, m_inactivePageColor = Kit.PaperEdge;

    readonly Subject<int> m_eventActivePageChanged = new();
    int m_pagesCount;

    public int CurrentPageIndex { get; private set; }

    /// <summary>Tells the page that is shown now.</summary>
    public Observable<int> EventActivePageChanged => m_eventActivePageChanged;

    public void InitializePagesCount(int count)
    {
        (m_pagesCount, CurrentPageIndex) = (count, 0);
        m_markersLayoutGroup.Node.ActiveSelf = m_previousPageButton.Node.ActiveSelf = m_nextPageButton.Node.ActiveSelf = count > 1;
        m_markersLayoutGroup.Node.SetChildrenCount(count, static () => Kit.Box(UiRect.Box(18, 18), Kit.PaperEdge, Corners.Round));
        SelectPage(0);
    }

    public void SelectPage(int pageIndex)
    {
        if (m_pagesCount < 2) return;
        ArgumentOutOfRangeException.ThrowIfNegative(pageIndex);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(pageIndex, m_pagesCount);
        m_previousPageButton.Node.ActiveSelf = pageIndex > 0;
        m_nextPageButton.Node.ActiveSelf = pageIndex < m_pagesCount - 1;
        CurrentPageIndex = pageIndex;
        m_eventActivePageChanged.OnNext(pageIndex);
        UpdateMarkers();
    }

    public void SelectNextPage()
    {
        if (CurrentPageIndex < m_pagesCount - 1) SelectPage(CurrentPageIndex + 1);
    }

    public void SelectPreviousPage()
    {
        if (CurrentPageIndex > 0) SelectPage(CurrentPageIndex - 1);
    }

    protected override void OnAwake()
    {
        m_previousPageButton.AddListener(SelectPreviousPage);
        m_nextPageButton.AddListener(SelectNextPage);
        base.OnAwake();
    }

    /// <summary>The window of dots keeps its size at both ends; its outermost dots are small.</summary>
    void UpdateMarkers()
    {
        var (current, offset) = (CurrentPageIndex, m_markersVisibleOffset);
        var left = current - offset - Math.Max(current + offset - m_pagesCount + 1, 0);
        var right = current + offset + Math.Max(offset - current, 0);
        for (var i = 0; i < m_pagesCount; i++)
        {
            var marker = m_markersLayoutGroup.Node.Children[i];
            marker.ActiveSelf = i >= left && i <= right;
            marker.LocalScale = new Vector3(i == current ? 1 : i == left || i == right ? EdgeScale : 0.8f);
            marker.GetComponent<Graphic>()!.Color = i == current ? m_activePageColor : m_inactivePageColor;
        }
        m_markersLayoutGroup.Recalculate();
    }
}
