/*
 * Shows an event's tokens, and brings the newly collected ones into its bar.
 * InitializePanelElements draws the stored state and then either starts the count or, with nothing
 * new and all collected, goes straight to the completed state. The count runs in a fixed order:
 * fetch the counter panel, save the new total, grant the reward, let the tokens fly, move the bar.
 * Hiding the panel cancels the waits and kills the motion, but what was saved stays. Subclasses
 * add their own pictures and completed state.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>The panel of an event whose tokens lie on the campaign's cells. What was collected since it was last open flies into its bar.</summary>
public abstract class BaseCurrencyEventPanel : BaseEventPanel
{
    [Wired] internal UIButtonWidget m_playButton = null!, m_closeButton = null!, m_infoButton = null!;
    [Wired] internal EventTimerWidget m_eventTimerWidget = null!;
    [Wired] internal BaseEventProgressBarWidget m_progressBarWidget = null!;
    [Wired] internal Glyphora m_titleText = null!, m_noteText = null!;
    [Wired] internal TransformPool m_currencyPool = null!;
    internal FlyItemLogic m_flyItemLogic = RewardTemplates.Flight();
    internal float m_delayBeforeProgressAnimation = 0.25f;
    internal string m_okTextKey = "Ok", m_playTextKey = "Play";
    /// <summary>
    /// Cancelled on hiding and on destruction, to end the waits of the count.
    /// </summary>
    readonly CancellationTokenSource m_shown = new();
    /// <summary>
    /// True from the start of the count until its last motion ends or is cancelled. Meanwhile
    /// Escape may close the panel, and an expired timer has to wait.
    /// </summary>
    bool m_isCounting;

    [Inject] EventVisualController VisualController { get; set; } = null!;
    [Inject] NextCampaignLevel NextLevel { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    protected bool IsCompletedState { get; private set; }

    public override void HidePanel(bool hideInstant)
    {
        m_shown.Cancel();
        Tweens.Kill(this);
        m_flyItemLogic.Stop();
        m_eventTimerWidget.OnTimerExpired -= OnTimerExpired;
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        OnClick(m_closeButton, OnCloseButtonClicked);
        OnClick(m_playButton, OnPlayClicked);
        OnClick(m_infoButton, OpenInfoPopup);
        m_titleText.SetText(Terms.Translate(Events.GetTitleKey(EventName)));
        SetTexts("description_key", m_playTextKey);
        if (VisualController.GetVisualConfig(EventName) is { } visual) m_progressBarWidget.Initialize(visual);
        // This comes before the count, so the bar starts from the old total and has a way to move.
        m_progressBarWidget.InitProgress(Record.CurrentCurrency, Record.MaxCurrency);
        m_eventTimerWidget.Initialize(Record);
        m_eventTimerWidget.OnTimerExpired += OnTimerExpired;

        if (Record.IsProgressChanged)
        {
            // Not awaited: the rest of the panel is set up while the count goes on.
            CountCurrency(m_shown.Token).Forget();
        }
        else if (Record.IsAllCurrencyCollected)
        {
            ApplyReward();
            SetCompletedState();
        }
    }

    /// <summary>The first tokens that the player meets on a board explain themselves, and the question mark tells it again.</summary>
    protected override bool NeedShowInfoPopup() => false;

    /// <summary>What moves after the bar has.</summary>
    protected virtual Tween PlayPictureAnimation() => new Sequence();

    protected virtual Tween PlayCompletedAnimation() => new Sequence();

    protected virtual void SetCompletedState()
    {
        // From here on the main button closes the panel instead of starting a level.
        IsCompletedState = true;
        SetTexts("completed_key", m_okTextKey);
        m_eventTimerWidget.HideWidget();
        m_infoButton.Node.ActiveSelf = false;
    }

    protected virtual void OnPlayClicked()
    {
        if (IsCompletedState) OnClosePanel(EStackablePanelCloseAction.Close);
        else NextLevel.Start(OnClosePanel);
    }

    /// <summary>All is counted before anything moves: whoever doesn't want to watch may go. Only a prize is shown to its end.</summary>
    protected override void OnUpdate()
    {
        // Read from the input state directly, as the count runs under the raycast blocker. Once
        // all is collected the key does nothing here, and the prize plays out.
        if (m_isCounting && !Record.IsAllCurrencyCollected && InputState.Current.WentDown(Key.Escape)) OnCloseButtonClicked();
    }

    protected override void OnDestroyed()
    {
        m_shown.Cancel();
        Tweens.Kill(this);
        m_flyItemLogic.Stop();
    }

    async Task CountCurrency(CancellationToken token)
    {
        m_isCounting = true;
        try
        {
            await Blocker.BlockDuring(PlayProgressAnimation(token));
        }
        finally
        {
            m_isCounting = false;
        }
        // Makes up for an expiry that came during the count and was passed over. A cancelled count
        // throws before it gets here, so a closed panel doesn't show the expired one.
        if (m_eventTimerWidget.IsTimerExpired) OnTimerExpired();
    }

    async Task PlayProgressAnimation(CancellationToken token)
    {
        try
        {
            // The counter panel arrives by callback; this turns it into something to await. If it
            // comes as null, the flight is left out, but the tokens still count and the bar still
            // moves.
            var arrived = new TaskCompletionSource<EventCounterPanel?>();
            Panels.ShowCounterPanel<EventCounterPanel>(EventName, EventId, arrived.SetResult);
            var counter = await arrived.Task.WaitAsync(token);

            // Counted, and what it wins given, before anything flies.
            var count = Record.CounterCurrency;
            // The number of new tokens is read before this call, because the flight needs it
            // afterwards.
            Record.CountCurrency();
            Storage.Save();
            if (Record.IsAllCurrencyCollected) ApplyReward();
            if (counter is not null) await Fly(count, counter).WaitAsync(token);
        }
        finally
        {
            // Runs after a cancellation too, so the counter doesn't outlive the panel.
            Panels.HideCounterPanel(EventName);
        }
        // Hiding kills the sequence, so the wait needs the token to end.
        await MoveBar().WaitAsync(token);
    }

    Sequence MoveBar()
    {
        var sequence = new Sequence(this).AppendPause(m_delayBeforeProgressAnimation)
            .Append(m_progressBarWidget.AnimateProgress(Record.CurrentCurrency, Record.MaxCurrency))
            .Append(PlayPictureAnimation());
        // Added only for a full bar, and in this order: the completed state changes the text and
        // buttons once the celebration is over.
        if (Record.IsAllCurrencyCollected) sequence.Append(() => Audio.PlaySound("word").Forget()).Append(PlayCompletedAnimation()).Append(SetCompletedState);
        return sequence;
    }

    Task Fly(int count, EventCounterPanel counter)
    {
        var (landed, target) = (new TaskCompletionSource(), m_progressBarWidget.m_sliderHandleImage);
        // The counter falls by whole tokens, and each token takes the sprite of the bar's handle,
        // so that it looks like the thing it joins. The returned task ends when the flight reports
        // that it has landed.
        m_flyItemLogic.StartFlyItem(new(count, target.Node.Position, counter.IconTransform.Position, m_currencyPool),
            FlyItemLogic.InWholes(tokens => counter.UpdateCounter(-tokens)), landed.SetResult, token => token.GetComponent<Image>()!.Sprite = target.Sprite);
        return landed.Task;
    }

    void SetTexts(string noteItem, string buttonTerm)
    {
        m_noteText.SetText(Terms.Translate(Events.GetLocalizationKey(EventName, noteItem)));
        m_playButton.SetText(Terms.Translate(buttonTerm));
    }

    /// <summary>Who has collected all gets the reward, however late.</summary>
    void OnTimerExpired()
    {
        // During a count the record may not hold the new tokens yet, and they could still complete
        // the event. CountCurrency asks again when it is done.
        if (!Record.IsAllCurrencyCollected && !m_isCounting) ShowExpiredPanel();
    }
}
