using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceStartNotificationPanel : EventInvitationPanel
{
    [Wired] internal QuoteChoiceNotificationSpinElement m_spinElement = null!;
    [Wired] internal QuoteChoiceLevelGenerationWidget m_others = null!;

    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;

    protected override int EventPanelPriority => QuoteChoiceConstants.EventPanelPriority;

    protected override string GetLocalizedMessageText() => Terms.Translate("choice.title");

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        if (isNew) Controller.StartEvent();
        m_timerWidget.Initialize(data);
        m_spinElement.RepeatSpin(withStartDelay: false);
        m_others.Scroll();
    }
}

sealed class QuoteChoiceStartNotificationPanelTemplate : Template<QuoteChoiceStartNotificationPanel>
{
    protected override Node Build(QuoteChoiceStartNotificationPanel panel)
    {
        var others = panel.m_others = new();
        var reels = new Node("Reels", rect: UiRect.Box(0, 0))
        {
            others,
            QuoteChoiceKit.Reel(panel.m_spinElement = new() { m_repeatSpinDelay = 2 }, QuoteChoiceKit.ReelRect(-310), out _),
            QuoteChoiceKit.Reel(others.m_sizeItem, QuoteChoiceKit.ReelRect(), out _),
            QuoteChoiceKit.Reel(others.m_challengeItem, QuoteChoiceKit.ReelRect(310), out _),
        };
        reels.LocalScale = new(0.8f);
        return panel.Build("choice.title", EventKit.Stage(UiRect.Box(100, 400), reels));
    }
}
