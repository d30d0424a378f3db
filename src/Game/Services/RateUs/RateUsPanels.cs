/*
 * Holds the popups of the rating flow, a star rating, a feedback form and a thank-you, with the
 * templates that build them. A template creates the nodes and hands the buttons and fields to the
 * panel, which attaches its handlers to them later. The rating and feedback panels report through
 * the callback in their data and then hide themselves, so what follows an answer is up to whoever
 * supplied the data.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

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

    /// <summary>
    /// Filled by the template from left to right, so index 0 is one star. It must be complete
    /// before OnAwake, which attaches handlers only to the stars it finds here.
    /// </summary>
    internal readonly List<(Button Button, Node Full)> m_stars = [];
    [Wired] internal Button m_declineButton = null!;

    /// <summary>
    /// Set by the first answer and not cleared again. It shuts out further clicks and stops the
    /// preview from overwriting the chosen stars during the animation.
    /// </summary>
    bool m_isAnswered;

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
        // The rightmost star that is not in its normal state decides. With the third star pointed
        // at, the index is 2 and three stars fill; with none, FindLastIndex gives -1 and the count
        // becomes 0.
        if (!m_isAnswered) Fill(m_stars.FindLastIndex(static star => star.Button.CurrentState != ControlState.Normal) + 1);
    }

    void Fill(int count)
    {
        // A count of 0 or less empties the whole row, which is what a decline with -1 relies on.
        for (var i = 0; i < m_stars.Count; i++) m_stars[i].Full.ActiveSelf = i < count;
    }

    async Task Answer(int rating)
    {
        if (m_isAnswered) return;
        m_isAnswered = true;
        Fill(rating);
        // A decline skips the animation and is reported at once. This test also keeps -1 from
        // being used as an index below.
        if (rating > 0)
        {
            // The tween is not awaited: it takes 0.25 of the 0.5 seconds waited for below, so the
            // enlarged star stays in view for a moment before the panel hides.
            _ = m_stars[rating - 1].Full.ScaleTo(1.25f, SelectAnimationDuration / 2).SetEase(TweenEase.OutBack);
            await Wait.Seconds(SelectAnimationDuration, DestroyToken);
        }
        Data?.EventRatingApplied(rating);
        InvokeHidePanel();
    }
}

public sealed class FastFeedbackPanelData : UIPanelData
{
    /// <summary>Not called when the player closes the form.</summary>
    public required Action<string> EventFeedbackApplied { get; init; }
}

/// <summary>Asks for a few words.</summary>
public sealed class FastFeedbackPanel : UiPanelAnimated<FastFeedbackPanelData>
{
    [Wired] internal TextField m_field = null!;
    [Wired] internal Button m_sendButton = null!, m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        m_sendButton.Clicked += Send;
        m_field.Submitted += m_sendButton.Click;
        // Blank text counts as no text, because Send trims it and would have nothing left to
        // report.
        m_field.Changed += text => m_sendButton.IsInteractable = !string.IsNullOrWhiteSpace(text);
        // Changed has not fired for an untouched field, so the button's first state is set by
        // hand.
        m_sendButton.IsInteractable = false;
        m_field.Select();
        base.ShowPanel(showInstant);
    }

    void Send()
    {
        // Both are switched off before the callback and the hiding, so the text can't be edited or
        // sent again while the panel goes away.
        m_sendButton.IsInteractable = m_field.IsInteractable = false;
        Data?.EventFeedbackApplied(m_field.Text.Trim());
        InvokeHidePanel();
    }
}

public sealed class FeedbackAppliedPanel : UIPanelAnimated
{
    [Wired] internal Button m_closeButton = null!;

    protected override void OnAwake() => m_closeButton.Clicked += () => InvokeHidePanel();
}

sealed class RateUsRatingPanelTemplate : Template<RateUsRatingPanel>
{
    protected override Node Build(RateUsRatingPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("heart-full", Kit.Coral),
            Kit.Title("rating.title"),
            Kit.Message(out _, "rating.note"),
            new Node("Stars", rect: UiRect.Box(100, 160)) { Enumerable.Range(-2, 5).Select(Star) },
            Kit.CloseButton(out panel.m_declineButton, "update_popup_skipbutton"));
        // Who presses Enter to get past the result has given no rating.
        panel.m_defaultButton = panel.m_declineButton;
        return root;

        Node Star(int place)
        {
            // The button shows no state changes of its own, since the panel shows them by
            // switching the full stars.
            var (button, full) = (new Button { Transition = ControlTransition.None }, Kit.Icon("star-full", UiRect.Box(124, 124), Kit.Gold));
            full.ActiveSelf = false;
            panel.m_stars.Add((button, full));
            return new("Star", rect: UiRect.Box(148, 148, place * 148)) { new TouchArea(), button, Kit.Icon("star", UiRect.Box(124, 124), Kit.Gold), full };
        }
    }
}

sealed class FastFeedbackPanelTemplate : Template<FastFeedbackPanel>
{
    protected override Node Build(FastFeedbackPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("quill", Kit.Teal),
            Kit.Title("rating.feedback"),
            Kit.Field("support.your_message", out panel.m_field, lines: 5),
            Kit.MainButton("common.send", out panel.m_sendButton),
            Kit.CloseButton(out panel.m_closeButton));
        // Has to come after the popup is put together, as Kit.Field assigns m_field on the way.
        panel.m_field.MaxLength = 1000;
        return root;
    }
}

sealed class FeedbackAppliedPanelTemplate : Template<FeedbackAppliedPanel>
{
    protected override Node Build(FeedbackAppliedPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("heart-full", Kit.Coral), Kit.Title("rating.thanks"), Kit.MainButton("common.continue", out panel.m_closeButton));
        // This popup has no Kit.CloseButton, so its main button is given the back key here.
        panel.m_closeButton.Node.Add(new BackKey(panel.m_closeButton));
        return root;
    }
}
