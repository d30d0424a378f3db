using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Pages to swipe through, and below them a dot for each, which shows where one is and leads there.</summary>
public sealed class EventPagesWidget : UiComponent
{
    [Wired] internal HorizontalScrollSnap m_scrollSnap = null!;
    [Wired] internal Node m_dots = null!;
    internal float m_pageWidth;
    internal Color m_activeDotColor = Kit.Teal, m_inactiveDotColor = Kit.PaperEdge;
    readonly List<Shape> m_pageItems = [];

    public event Action<int>? PageChanged;

    public int Count => m_pageItems.Count;
    public int CurrentPage => m_scrollSnap.CurrentPage;

    /// <param name="page">Fills the room of a page.</param>
    public void AddPage(Node page)
    {
        var (index, content) = (Count, m_scrollSnap.m_scrollRect.Content!);
        var place = new UiRect { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = new(m_pageWidth, 0) };
        place.AnchoredPosition = new(m_pageWidth * index, 0);
        content.Node.Add(new Node("Page", rect: place) { page });
        content.SizeDelta = new(m_pageWidth * ++m_scrollSnap.m_pagesCount, 0);

        var dot = new Shape { Color = index == CurrentPage ? m_activeDotColor : m_inactiveDotColor, Corners = Corners.Round, RaycastTarget = false };
        var button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) };
        button.Clicked += () => SelectPage(index);
        m_pageItems.Add(dot);
        m_dots.Add(new Node("Dot", rect: UiRect.Box(60, 60)) { new TouchArea(), button, new Node("Disc", rect: UiRect.Box(22, 22)) { dot } });
        m_dots.ActiveSelf = Count > 1;
    }

    public void SelectPage(int index) => m_scrollSnap.ChangePage(index);

    protected override void OnAwake() => m_scrollSnap.PageChanged += OnPageChanged;

    void OnPageChanged(int index)
    {
        foreach (var (i, dot) in m_pageItems.Index()) dot.Color = i == index ? m_activeDotColor : m_inactiveDotColor;
        PageChanged?.Invoke(index);
    }
}
