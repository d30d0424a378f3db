/*
 * Asks for a rating from one to five stars and reports it once. While nothing is chosen, state
 * changes of the star buttons redraw the row through Preview. A click on a star or on the decline
 * button goes to Answer, which locks the panel, draws the final row, calls the data's callback and
 * hides the panel.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class RateUsRatingPanelData : UIPanelData
{
    /// <summary>Told 1 to 5 stars, or -1 when the player declines.</summary>
    public required Action<int> EventRatingApplied { get; init; }
}

/// <summary>Five stars. They fill up to the one that the pointer or the keys are at.</summary>
public sealed class RateUsRatingPanel : UiPanelAnimated<RateUsRatingPanelData>
{
    const float SelectAnimationDuration = 0.5f;

    internal readonly List<(Button Button, Node Full)> m_stars = [];
    [Wired] internal Button m_declineButton = null!;

    bool m_isAnswered;

    public override void ShowPanel(bool showInstant)
    {
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
    }

    protected override void OnAwake()
    {
        m_declineButton.Clicked += () => Answer(-1).Forget();
        foreach (var (index, (star, _)) in m_stars.Index())
        {
            star.Clicked += () => Answer(index + 1).Forget();
            star.StateChanged += _ => Preview();
        }
    }

    void Preview()
    {
        // Counts up to the last star that is not at rest: index 4 fills all five, and -1, when
        // none is found, fills none.
        if (!m_isAnswered) Fill(m_stars.FindLastIndex(static star => star.Button.CurrentState != ControlState.Normal) + 1);
    }

    void Fill(int count)
    {
        for (var i = 0; i < m_stars.Count; i++) m_stars[i].Full.ActiveSelf = i < count;
    }

    async Task Answer(int rating)
    {
        if (m_isAnswered) return;
        // Set before the wait, so that a second click during the half second can't report another
        // rating.
        m_isAnswered = true;
        Fill(rating);
        if (rating > 0)
        {
            _ = m_stars[rating - 1].Full.ScaleTo(1.25f, SelectAnimationDuration / 2).SetEase(TweenEase.OutBack);
            await Wait.Seconds(SelectAnimationDuration, DestroyToken);
        }
        Data?.EventRatingApplied(rating);
        InvokeHidePanel();
    }
}
