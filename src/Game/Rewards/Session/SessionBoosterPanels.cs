/*
 * Takes an offer of session boosters from gift to answer, and shows the boosters that run. The
 * activation panel waits until the gift is opened, then brings up the card; a button there reports
 * the choice through the panel's data and hides the panel, and DeInitialize reports the close. The
 * info panel has no data to report to and only lists and closes. Both fill the same widget, and
 * differ in the time it shows.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <param name="choiceCallback">Told whether the player takes the boosters.</param>
public sealed class SessionBoosterPopupPanelData(bool withChoice, Action<bool> choiceCallback, Action closeCallback) : UIPanelData
{
    Action<bool>? m_choiceCallback = choiceCallback;
    Action? m_closeCallback = closeCallback;

    public bool WithChoice => withChoice;

    /// <summary>
    /// Swaps the callback for null before calling it, so only the first answer gets through: of two
    /// quick taps on Yes, the second finds null and does nothing.
    /// </summary>
    public void FireChoiceCallback(bool isTaken) => Interlocked.Exchange(ref m_choiceCallback, null)?.Invoke(isTaken);

    public void FireCloseCallback() => Interlocked.Exchange(ref m_closeCallback, null)?.Invoke();
}

/// <summary>A gift that opens into a card with the boosters on offer.</summary>
public sealed class SessionBoosterActivationPanel : UiPanelAnimated<SessionBoosterPopupPanelData>, IGameplayPauseElement
{
    [Wired] internal SessionBoosterPopupWidget m_boosterPopupWidget = null!;
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;
    [Wired] internal Node m_card = null!;
    [Wired] internal UIButtonWidget m_yesButton = null!, m_noButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        var withChoice = Data?.WithChoice == true;
        m_noButton.Node.ActiveSelf = withChoice;
        // With a choice the back key goes to No and declines; without one No is hidden, so it goes
        // to Yes and the answer is true.
        m_card.Add(new BackKey((withChoice ? m_noButton : m_yesButton).m_targetButton));
        m_boosterPopupWidget.Initialize(isRunning: false);
        Subscribe(m_rewardGiftWidget.EventOpenRequested, _ => OpenGift().Forget());
        Subscribe(m_yesButton.EventButtonClick, _ => Choose(true));
        Subscribe(m_noButton.EventButtonClick, _ => Choose(false));
    }

    public override void DeInitialize()
    {
        // Taken before the base tears down, so that the callback does not depend on what the base
        // leaves in Data.
        var data = Data;
        base.DeInitialize();
        // A teardown in a state other than Hide does not count as closing and reports nothing.
        if (State == PanelState.Hide) data?.FireCloseCallback();
    }

    async Task OpenGift()
    {
        // The card and its default button come only after the gift's animation has ended.
        await m_rewardGiftWidget.PlayOpenAnimation();
        (m_card.ActiveSelf, m_defaultButton) = (true, m_yesButton.m_targetButton);
        await m_card.DOScale(Kit.PopIn(), reset: true);
    }

    void Choose(bool isTaken)
    {
        Data?.FireChoiceCallback(isTaken);
        InvokeHidePanel();
    }
}

/// <summary>The boosters that are active, and for how long.</summary>
public sealed class SessionBoosterInfoPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal SessionBoosterPopupWidget m_boosterPopupWidget = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_boosterPopupWidget.Initialize(isRunning: true);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
    }
}

/// <summary>A line for each booster of the session, under its time.</summary>
public sealed class SessionBoosterPopupWidget : UiComponent
{
    [Wired] internal CountdownText m_timer = null!;

    [Inject] SessionBoosterCore Core { get; set; } = null!;
    [Inject] SessionBoosterDataProvider Provider { get; set; } = null!;

    /// <param name="isRunning">False shows all the time that the session will have.</param>
    public void Initialize(bool isRunning)
    {
        m_timer.TimeLeft = isRunning ? Provider.GetDurationToEnd : Provider.GetDuration;
        // Lines are only added here, so a second call on the same widget would list the boosters
        // twice.
        foreach (var config in Core.GetActivatedBoostersConfigs()) Node.Add(SessionBoosterTemplates.Description(config));
    }
}
