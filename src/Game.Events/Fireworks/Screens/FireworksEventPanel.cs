using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksEventPanel : FireworksBasePanel
{
    [Wired] internal UIButtonWidget m_infoButton = null!, m_startButton = null!;
    [Wired] internal EventTimerWidget m_timerWidget = null!;

    bool m_isFirstOpening;

    public override void HidePanel(bool hideInstant)
    {
        m_timerWidget.OnTimerExpired -= ShowExpiredPanel;
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        m_isFirstOpening = !Model.Data.IsEventStarted;
        base.InitializePanelElements();
        m_boxWidget.IsCrateShown = !m_isFirstOpening;
        OnClick(m_infoButton, OpenInfoPopup);
        OnClick(m_startButton, OnPlayButtonClick);
        m_timerWidget.Initialize(Record);
        m_timerWidget.OnTimerExpired += ShowExpiredPanel;
    }

    protected override bool NeedShowInfoPopup() => !Model.Data.IsTutorialHasShown;

    protected override void TutorialPanelClosed()
    {
        if (!m_isFirstOpening) return;
        m_isFirstOpening = false;
        m_boxWidget.PlayFirstOpenAnimation();
    }
}

sealed class FireworksEventPanelTemplate : Template<FireworksEventPanel>
{
    protected override Node Build(FireworksEventPanel panel) => Kit.Popup(panel,
        Kit.Title("fireworks.title"), EventKit.Timer(UiRect.Box(100, 40), out panel.m_timerWidget),
        FireworksKit.Box(out panel.m_boxWidget), FireworksKit.Progress(out panel.m_progressWidget),
        Kit.MainButton("Play", out _).With(out panel.m_startButton),
        EventKit.Corner("question", Anchor.TopLeft, out panel.m_infoButton), EventKit.CloseCross(out panel.m_closeButton));
}
