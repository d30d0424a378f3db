/*
 * Keeps two numbers apart: m_target, where the reader wants to go, and CurrentPaper, where the
 * book has come to. SelectPage moves the target and starts a turn if none is running; TurnLeaf
 * animates a single leaf through PageCurl; Open settles it and starts the next leaf until the two
 * numbers agree. Papers must be added in page order before any page is opened, since they are
 * found by number.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>Turns the pages of a book, one after another: by its arrows, its bookmarks and the arrow keys.</summary>
public sealed class EventBookFlipper : UiComponent
{
    /// <summary>For one page, and for each of several.</summary>
    const float TurnTime = 0.55f, LeafTime = 0.17f;

    [Wired] internal UIButtonWidget m_leftButton = null!, m_rightButton = null!;
    [Wired] internal FlipBookMarkController m_flipBookMarkController = null!;
    [Wired] internal PageCurl m_curl = null!;
    readonly List<Node> m_papers = [];
    int m_target;

    /// <summary>A page lies open, if only on the way to another.</summary>
    public event Action<int>? OnPageSelected;

    [Inject] IAnalytics Analytics { get; set; } = null!;

    public FlipBookMarkController MarkController => m_flipBookMarkController;
    public int CurrentPaper { get; private set; }

    /// <summary>The one that lies on top, also while it is turned.</summary>
    public int UpperPaper { get; private set; }

    /// <summary>More pages are to be turned.</summary>
    public bool IsLeafing => m_target != CurrentPaper;

    /// <summary>Below those before it.</summary>
    public void AddPaper(Node paper)
    {
        m_papers.Add(paper);
        paper.MoveFirst();
    }

    /// <summary>
    /// Opens the first page too: m_target starts at 0, so SelectPage(0) would return at once. The
    /// number isn't checked here and must be that of an added paper.
    /// </summary>
    public void SetPageImmediate(int page)
    {
        Tweens.Kill(this);
        m_target = page;
        Open(page);
    }

    /// <summary>While a page turns, this only says where to stop.</summary>
    public void SelectPage(int page)
    {
        if (page == m_target || page < 0 || page >= m_papers.Count) return;
        // A turn under way isn't broken off. If the target goes back to 2 while the leaf from 2 to
        // 3 is in the air, Open(3) sees the difference and turns back.
        m_target = page;
        ShowTarget();
        if (!m_curl.IsLifted) TurnLeaf(isQuick: Math.Abs(page - CurrentPaper) > 1);
    }

    protected override void OnAwake()
    {
        m_leftButton.AddListener(() => Turn(-1));
        m_rightButton.AddListener(() => Turn(1));
        m_flipBookMarkController.MarkClicked += SelectPage;
    }

    protected override void OnUpdate()
    {
        // A key counts only while its button could be pressed, so it does nothing at the ends of
        // the book, where the button is hidden.
        if (InputState.Current.WentDown(Key.LeftArrow) && m_leftButton.IsWithinReach()) Turn(-1);
        if (InputState.Current.WentDown(Key.RightArrow) && m_rightButton.IsWithinReach()) Turn(1);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Turn(int way)
    {
        // Steps count from the target, not from the page in view, so quick taps add up. With
        // target 2, a step right reports chapter 4, counted from one, and selects page 3.
        Analytics.CustomEvent("tap_to_chapter_arrows", new() { ["target_chapter_id"] = m_target + way + 1 });
        SelectPage(m_target + way);
    }

    void TurnLeaf(bool isQuick)
    {
        var isForward = m_target > CurrentPaper;
        var next = CurrentPaper + (isForward ? 1 : -1);
        // Both papers must be active before the lift, and this also sets UpperPaper. Going from 3
        // to 2 it is page 2 that is lifted, starting behind the book at 1 and coming down to 0;
        // going from 2 to 3 it is again page 2, from 0 to 1.
        Show(CurrentPaper, next);
        m_curl.Lift(m_papers[UpperPaper].Rect!, isForward ? 0 : 1);
        Tween.To(m_curl, static curl => curl.Turned, static (curl, turned) => curl.Turned = turned, isForward ? 1 : 0, isQuick ? LeafTime : TurnTime)
            .SetId(this).SetEase(isQuick ? TweenEase.Linear : TweenEase.InOutSine).OnComplete(() => Open(next));
    }

    void Open(int page)
    {
        m_curl.Drop();
        CurrentPaper = page;
        Show(page, page);
        ShowTarget();
        OnPageSelected?.Invoke(page);
        // A listener of OnPageSelected may have called SelectPage and so lifted a leaf already; a
        // second turn must not start on top of it.
        if (IsLeafing && !m_curl.IsLifted) TurnLeaf(isQuick: true);
    }

    void Show(int first, int second)
    {
        UpperPaper = Math.Min(first, second);
        foreach (var (i, paper) in m_papers.Index()) paper.ActiveSelf = i == first || i == second;
    }

    void ShowTarget()
    {
        (m_leftButton.Node.ActiveSelf, m_rightButton.Node.ActiveSelf) = (m_target > 0, m_target < m_papers.Count - 1);
        m_flipBookMarkController.Select(m_target);
    }
}
