using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceStartNotificationPanel : EventInvitationPanel
{
    [Wired] internal QuoteChoiceNotificationSpinElement m_spinElement = null!;

    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;

    protected override int EventPanelPriority => QuoteChoiceConstants.EventPanelPriority;

    protected override string GetLocalizedMessageText() => Terms.Translate("choice.title");

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        if (isNew) Controller.StartEvent();
        m_timerWidget.Initialize(data);
        m_spinElement.RepeatSpin(withStartDelay: false);
    }
}

sealed class QuoteChoiceStartNotificationPanelTemplate : Template<QuoteChoiceStartNotificationPanel>
{
    protected override Node Build(QuoteChoiceStartNotificationPanel panel) => panel.Build("choice.title",
        EventKit.Stage(UiRect.Box(100, 480), QuoteChoiceKit.Reel(panel.m_spinElement = new() { m_repeatSpinDelay = 2 }, QuoteChoiceKit.ReelRect(), out _)));
}
