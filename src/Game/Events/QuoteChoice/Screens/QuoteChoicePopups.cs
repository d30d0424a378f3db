/*
 * Holds the popups of the quote choice event for its start, its rules and its end, each with a
 * template that builds the nodes and fills the panel's widget fields before they are used. Showing
 * the start panel is what starts the run; its go button only brings up the event panel. What the
 * player has already seen is kept in storage: the names of started events decide whether the start
 * panel can be closed, and a flag of its own records that the rules were shown.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Announces a run, and so starts it. A player who has never seen the event can only go and look.</summary>
public sealed class QuoteChoiceStartNotificationPanel : EventStartNotificationPanel
{
    [Wired] internal EventTimerWidget m_timerWidget = null!;
    [Wired] internal QuoteChoiceNotificationSpinElement m_spinElement = null!;

    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] EventsStorageModel Storage { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Goes by the name and not the id, so a later run of the same event can be closed. It has
        // to be read before the name is added below.
        var isKnown = m_closeButton.Node.ActiveSelf = Storage.Data.StartedEventNamesList.Contains(Data!.EventName);
        // With the close button hidden, the back key is tied to the go button instead.
        if (!isKnown) m_goButton.Node.Add(new BackKey(m_goButton.m_targetButton));
        if (StartEvent(Data.EventId) is not { } data)
        {
            // It was called off while this panel waited for its turn.
            OnCloseClick();
            return;
        }

        data.IsFirstStart = false;
        // Reached only when the run exists, so one that was called off doesn't make the event
        // known. The single Save below stores both this and IsFirstStart.
        if (!isKnown) Storage.Data.StartedEventNamesList.Add(data.EventName);
        Storage.Save();
        m_timerWidget.Initialize(data);
        m_spinElement.RepeatSpin(withStartDelay: false);
    }

    protected override string GetLocalizedMessageText() => Terms.Translate("choice.title");

    protected override void OnGoClick()
    {
        var data = new BaseEventPanelData(Data!.EventName, Data.EventId);
        // Forced to show, so the event panel is requested with its own priority before the base
        // class handles the click.
        Panels.ForceShow(Panels.GetStackData(EEventResourcesType.EventPanel, data, QuoteChoiceConstants.EventPanelPriority));
        base.OnGoClick();
    }

    EventStorageData? StartEvent(string eventId)
    {
        // A run that is already there is returned as it is, so showing the panel again doesn't
        // start it twice.
        if (EventModule.GetEventById(eventId) is { } running) return running;

        EventModule.StartEvent(eventId);
        // The module may decline to start the event. The controller then isn't told, and the
        // lookup below gives null unless the run exists.
        if (Events.IsEventStartedById(eventId)) Controller.StartEvent();
        return EventModule.GetEventById(eventId);
    }
}

sealed class QuoteChoiceStartNotificationPanelTemplate : Template<QuoteChoiceStartNotificationPanel>
{
    protected override Node Build(QuoteChoiceStartNotificationPanel panel) => Kit.Popup(panel,
        Kit.Text("event.new", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)),
        Kit.Title("choice.title"),
        EventKit.Stage(UiRect.Box(100, 480), QuoteChoiceKit.Reel(panel.m_spinElement = new() { m_repeatSpinDelay = 2 }, QuoteChoiceKit.ReelRect(), out _)),
        EventKit.Timer(UiRect.Box(100, 50), out panel.m_timerWidget),
        Kit.Message(out panel.m_noteText, size: 40),
        Kit.MainButton("event.have_a_look", out _).With(out panel.m_goButton),
        EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel);
}

/// <summary>The rules, which come up one after the other the first time.</summary>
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

    /// <summary>
    /// Saved at once, so the mark doesn't depend on a later save.
    /// </summary>
    protected override void MarkPanelAsShowed()
    {
        Storage.Data.IsInfoPanelShowed = true;
        Storage.Save();
    }
}

sealed class QuoteChoiceEventInfoPanelTemplate : Template<QuoteChoiceEventInfoPanel>
{
    const float RuleHeight = 140, RuleTime = 0.35f;

    protected override Node Build(QuoteChoiceEventInfoPanel panel)
    {
        var ok = Kit.MainButton("event.got_it", out var button).With(out panel.m_closeButton);
        ok.Add(new BackKey(button));
        // One widget owns both reels, which stand 165 to the left and right of the middle, so a
        // single Scroll call in ShowPanel serves the two.
        var reels = panel.m_generationWidget = new();
        var stage = EventKit.Stage(UiRect.Box(100, 460),
            QuoteChoiceKit.Reel(reels.m_sizeItem, QuoteChoiceKit.ReelRect(-165), out _),
            QuoteChoiceKit.Reel(reels.m_challengeItem, QuoteChoiceKit.ReelRect(165), out _));
        stage.Add(reels);

        Node[] rules = [Rule(0, "drop", "choice.how_spin"), Rule(1, "restart", "choice.how_reroll"), Rule(2, "trophy", "choice.how_tiers")];
        // Three rules at 0.35 make 1.05, the length of the fades when they run one after the
        // other. The box below is likewise 3 * 140 = 420 high, so both follow the number of rules.
        panel.m_animationDuration = rules.Length * RuleTime;
        panel.m_animator = new(new StateGraph().Add("intro", new Clip("intro", static (node, clip) =>
        {
            // Each child of the Rules node must carry a CanvasGroup, as Rule gives it; one without
            // it would fail here.
            foreach (var rule in node.Children) clip.Append(rule.GetComponent<CanvasGroup>()!.FadeTo(1, RuleTime));
        })));
        return Kit.Popup(panel, Kit.Title("event.how"), stage, new Node("Rules", rect: UiRect.Box(100, rules.Length * RuleHeight)) { panel.m_animator, rules }, ok)
            .AboveEventPanels(panel);
    }

    /// <summary>
    /// Rows go downwards: index 2 stands at -280. A rule begins with an alpha of 0 and is seen only
    /// once the intro has faded it in.
    /// </summary>
    static Node Rule(int index, string icon, string text) => new("Rule", rect: UiRect.Row(RuleHeight, -index * RuleHeight))
    {
        new CanvasGroup { Alpha = 0 },
        Kit.Icon(icon, UiRect.Box(72, 72, 10, anchor: Anchor.Left), Kit.Plum),
        Kit.Text(text, 36, color: Kit.SoftInk, rect: UiRect.Fill(left: 116), alignment: HorizontalAlignment.Left),
    };
}

/// <summary>The time is up: the reel turns once more.</summary>
public sealed class QuoteChoiceFinishEventPanel : BaseEventFinishPanel
{
    [Wired] internal QuoteChoiceCategoryScrollWidget m_spinElement = null!;

    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;

    protected override void InitializePanel()
    {
        base.InitializePanel();
        // Not awaited, so the panel is ready while the reel still turns.
        m_spinElement.Spin().Forget();
    }

    protected override void FinishEvent(bool sendCompletedEvent)
    {
        // The controller clears up only while there is still event data, and is told not to
        // release the pictures.
        if (GetEventData() is not null) Controller.ClearEvent(releaseAddressableContent: false);
        base.FinishEvent(sendCompletedEvent);
    }
}

sealed class QuoteChoiceFinishEventPanelTemplate : Template<QuoteChoiceFinishEventPanel>
{
    protected override Node Build(QuoteChoiceFinishEventPanel panel)
    {
        var end = new QuoteChoiceVisualData("moon", Kit.Plum, "choice.the_end");
        // Casts 0 to 5 to moods and puts the end picture after them twice, which makes eight
        // items. The numbers of EQuoteChoiceMood must therefore keep matching this range.
        panel.m_spinElement = new([.. Enumerable.Range(0, 6).Select(mood => QuoteChoiceVisualData.Of((EQuoteChoiceMood)mood)), end, end]);
        return EventKit.TimeIsUp(panel, EventKit.Stage(UiRect.Box(100, 480), QuoteChoiceKit.Reel(panel.m_spinElement, QuoteChoiceKit.ReelRect(), out _)));
    }
}
