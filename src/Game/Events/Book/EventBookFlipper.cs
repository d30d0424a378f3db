/*
 * Shows one page of a book at a time and animates the turn between two. Arrows, keys and bookmarks
 * all lead to SelectPage, which folds a paper and, when the motion ends, calls SetPageImmediate to
 * settle the page and raise OnPageSelected. CurrentPaper already names the target while the turn
 * is still running.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Turns the pages of a book: by its arrows, its bookmarks and the arrow keys.</summary>
public sealed class EventBookFlipper : UiComponent
{
    const float TurnTime = 0.32f;

    [Wired] internal UIButtonWidget m_leftButton = null!, m_rightButton = null!;
    [Wired] internal FlipBookMarkController m_flipBookMarkController = null!;
    /// <summary>
    /// A paper's position here is its page number, so papers must be added in reading order.
    /// </summary>
    readonly List<Node> m_papers = [];

    /// <summary>A page has come to rest.</summary>
    public event Action<int>? OnPageSelected;

    [Inject] IAnalytics Analytics { get; set; } = null!;

    public FlipBookMarkController MarkController => m_flipBookMarkController;
    public int CurrentPaper { get; private set; }

    /// <summary>It turns about its pivot.</summary>
    public void AddPaper(Node paper) => m_papers.Add(paper);

    public void SetPageImmediate(int page)
    {
        Tweens.Kill(this);
        CurrentPaper = page;
        ShowOnly(page, page);
        OnPageSelected?.Invoke(page);
    }

    /// <summary>Of the two pages, the earlier lies on top: it is folded away, or back.</summary>
    public void SelectPage(int page)
    {
        // A running turn is finished before the request is even checked, so papers from two turns
        // never overlap.
        Tweens.Kill(this, complete: true);
        var from = CurrentPaper;
        if (page == from || page < 0 || page >= m_papers.Count) return;
        // Set before ShowOnly, which reads it for the arrows and the bookmark.
        CurrentPaper = page;
        ShowOnly(from, page);
        // Turning from 2 to 3 folds page 2 from full width to nothing and uncovers 3; turning back
        // unfolds page 2 over 3.
        var (upper, isForward) = (m_papers[Math.Min(from, page)], page > from);
        upper.MoveLast();
        // Must follow ShowOnly, which resets the scale of all papers to one.
        upper.LocalScale = new(isForward ? 1 : 0, 1, 1);
        new Sequence(this)
            .Append(upper.ScaleTo(new Vector3(isForward ? 0 : 1, 1, 1), TurnTime).SetEase(isForward ? TweenEase.InSine : TweenEase.OutSine))
            .OnComplete(() => SetPageImmediate(page));
    }

    protected override void OnAwake()
    {
        m_leftButton.AddListener(() => Turn(-1));
        m_rightButton.AddListener(() => Turn(1));
        m_flipBookMarkController.MarkClicked += SelectPage;
    }

    protected override void OnUpdate()
    {
        // The keys obey the same limits as the buttons: an arrow out of reach ignores its key.
        if (InputState.Current.WentDown(Key.LeftArrow) && m_leftButton.IsWithinReach()) Turn(-1);
        if (InputState.Current.WentDown(Key.RightArrow) && m_rightButton.IsWithinReach()) Turn(1);
    }

    /// <summary>
    /// Keeps a turn from running on after its book is gone.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    void Turn(int way)
    {
        // Chapters are reported from 1 and pages counted from 0: going forward from page 2 reports
        // 2 + 1 + 1 = 4.
        Analytics.CustomEvent("tap_to_chapter_arrows", new() { ["target_chapter_id"] = CurrentPaper + way + 1 });
        SelectPage(CurrentPaper + way);
    }

    void ShowOnly(int first, int second)
    {
        foreach (var (i, paper) in m_papers.Index()) (paper.ActiveSelf, paper.LocalScale) = (i == first || i == second, Vector3.One);
        (m_leftButton.Node.ActiveSelf, m_rightButton.Node.ActiveSelf) = (CurrentPaper > 0, CurrentPaper < m_papers.Count - 1);
        m_flipBookMarkController.Select(CurrentPaper);
    }
}
