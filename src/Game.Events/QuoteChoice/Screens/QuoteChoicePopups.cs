using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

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

public sealed class QuoteChoiceEventInfoPanel : DailyTournamentInfoPanel
{
    [Wired] internal QuoteChoiceLevelGenerationWidget m_generationWidget = null!;

    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_generationWidget.Scroll();
    }

    protected override bool IsPanelShown() => Storage.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Storage.Data.IsInfoPanelShowed = true;
        Storage.Save();
    }
}

sealed class QuoteChoiceEventInfoPanelTemplate()
    : EventRulesTemplate<QuoteChoiceEventInfoPanel>(("drop", "choice.how_spin"), ("restart", "choice.how_reroll"), ("trophy", "choice.how_tiers"))
{
    protected override Node[] Above(QuoteChoiceEventInfoPanel panel)
    {
        var reels = panel.m_generationWidget = new();
        var stage = EventKit.Stage(UiRect.Box(100, 460),
            QuoteChoiceKit.Reel(reels.m_sizeItem, QuoteChoiceKit.ReelRect(-165), out _),
            QuoteChoiceKit.Reel(reels.m_challengeItem, QuoteChoiceKit.ReelRect(165), out _));
        stage.Add(reels);
        return [stage];
    }
}

/// <summary>The time is up: the reel turns once more, and out of it comes a slip of paper with what the player has solved.</summary>
public sealed class QuoteChoiceFinishEventPanel : BaseEventFinishPanel
{
    [Wired] internal QuoteChoiceCategoryScrollWidget m_spinElement = null!;
    [Wired] internal UiRect m_paperTransform = null!;
    [Wired] internal Glyphora m_solvedText = null!;
    internal TweenAnchorMoveParameters m_paperShowInParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, -212) }.Lasting(0.35f, TweenEase.OutQuad);
    internal TweenAnchorMoveParameters m_paperShowOutParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, -196) }.Lasting(0.15f, TweenEase.InOutSine);

    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    protected override void InitializePanel()
    {
        // The end of the event forgets it.
        var solved = Storage.Data.AllCompletedLevelsInBundle;
        base.InitializePanel();
        m_solvedText.SetText($"{solved}");
        m_paperTransform.Node.ActiveSelf = solved > 0;
        ShowResult().Forget();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    protected override void FinishEvent(bool sendCompletedEvent)
    {
        if (GetEventData() is not null) Controller.ClearEvent(releaseAddressableContent: false);
        base.FinishEvent(sendCompletedEvent);
    }

    async Task ShowResult()
    {
        await m_spinElement.Spin();
        await new Sequence(this).Append(m_paperTransform.DOAnchorPos(m_paperShowInParameters, reset: true)).Append(m_paperTransform.DOAnchorPos(m_paperShowOutParameters));
    }
}

sealed class QuoteChoiceFinishEventPanelTemplate : Template<QuoteChoiceFinishEventPanel>
{
    protected override Node Build(QuoteChoiceFinishEventPanel panel)
    {
        var end = new QuoteChoiceVisualData("moon", Kit.Plum, "choice.the_end");
        panel.m_spinElement = new([.. Enumerable.Range(0, 6).Select(mood => QuoteChoiceVisualData.Of((EQuoteChoiceMood)mood)), end, end]);
        var paper = new Node("Paper", rect: panel.m_paperTransform = UiRect.Box(QuoteChoiceKit.ReelWidth - 40, 300))
        {
            new Shape { Color = Kit.CardColor, Corners = 16, EdgeColor = Kit.PaperEdge, EdgeHeight = 6, RaycastTarget = false },
            Kit.Text("choice.solved", 28, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(40, 86, 0, left: 8, right: 8)).OneLine(),
            Kit.Text("", 60, out panel.m_solvedText, FontWeight.ExtraBold, Kit.Plum, UiRect.Row(70, 16, 0)),
        };
        return EventKit.TimeIsUp(panel, EventKit.Stage(UiRect.Box(100, 600),
            new Node("Machine", rect: UiRect.Box(0, 0, 0, 60)) { paper, QuoteChoiceKit.Reel(panel.m_spinElement, QuoteChoiceKit.ReelRect(), out _) }));
    }
}
