/*
 * Shows an offer in two steps: first the gift alone, then, once it is opened, the card with the
 * answers. ShowPanel wires the gift to OpenGift and both buttons to Choose. Choose reports the
 * answer through the panel's data and asks the panel to hide, and DeInitialize reports the closing
 * afterwards.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>A gift that opens into a card with the boosters on offer.</summary>
public sealed class SessionBoosterActivationPanel : UiPanelAnimated<SessionBoosterPopupPanelData>, IGameplayPauseElement, IExplanation
{
    [Wired] internal SessionBoosterPopupWidget m_boosterPopupWidget = null!;
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;
    [Wired] internal Node m_card = null!;
    [Wired] internal UIButtonWidget m_yesButton = null!, m_noButton = null!;

    /// <summary>Before the gift is opened there is nothing to answer: what is typed is for the board.</summary>
    bool IExplanation.IsArriving => !m_card.ActiveSelf;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        var withChoice = Data?.WithChoice == true;
        m_noButton.Node.ActiveSelf = withChoice;
        // Without a choice the back key presses the yes button, so leaving the card that way takes
        // the boosters.
        m_card.Add(new BackKey((withChoice ? m_noButton : m_yesButton).m_targetButton));
        m_boosterPopupWidget.Initialize(isRunning: false);
        Subscribe(m_rewardGiftWidget.EventOpenRequested, _ => OpenGift().Forget());
        Subscribe(m_yesButton.EventButtonClick, _ => Choose(true));
        Subscribe(m_noButton.EventButtonClick, _ => Choose(false));
    }

    public override void DeInitialize()
    {
        // Data is read before the base cleans up, and the closing is reported only if the panel
        // ended hidden.
        var data = Data;
        base.DeInitialize();
        if (State == PanelState.Hide) data?.FireCloseCallback();
    }

    async Task OpenGift()
    {
        await m_rewardGiftWidget.PlayOpenAnimation();
        (m_card.ActiveSelf, m_defaultButton) = (true, m_yesButton.m_targetButton);
        await m_card.DOScale(Kit.PopIn(), reset: true);
    }

    void Choose(bool isTaken)
    {
        // The answer goes out before hiding starts, because SessionBoosterCore's closing callback
        // looks at what the answer has set.
        Data?.FireChoiceCallback(isTaken);
        InvokeHidePanel();
    }
}
