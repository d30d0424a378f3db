/*
 * Shows one event's state on its menu button and acts on taps. Initialize binds the name and id
 * and subscribes; ShowWidget then draws the button and, if it is locked, starts waiting for the
 * unlock. All signals but EventPanelShowedSignal lead to UpdateView, which rebuilds the view from
 * the data providers. A tap goes to OnClick, which has the event announced or opens its panel.
 * OnDestroyed undoes the subscriptions.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>
/// The button of an event in the menu: how far the player is, and how long it lasts. That of a new player's event is locked at first, and
/// starts the event when it is unlocked. An event that the player has not been told of yet is announced by a tap on it.
/// </summary>
public abstract class BaseEventEnterButtonWidget : UIAnimatedButtonWidget
{
    [Wired] internal Node m_unlockedRoot = null!, m_notifyRoot = null!;
    [Wired] internal EventTimerWidget m_eventTimerWidget = null!;
    [Wired] internal BaseEventEnterButtonLockedWidget m_lockedWidget = null!;
    /// <summary>
    /// Optional: a button may have no progress line, so its uses are null-checked.
    /// </summary>
    internal BaseEventEnterProgressWidget? m_progressWidget;
    internal EventsPaletteBindersContainer? m_eventsPaletteBindersContainer;
    [Wired] internal Glyphora m_titleText = null!;
    internal string m_titleLocalizationKeyId = "enter_button_title_key";
    readonly CompositeDisposable m_signals = [];

    protected BaseEventEnterButtonWidget() => m_buttonAnimator = UIButtonAnimator.Arriving;

    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;
    [Inject] FirstStreamUnlock Unlock { get; set; } = null!;
    [Inject] EventStartProcessor StartProcessor { get; set; } = null!;

    public string EventName { get; private set; } = "";
    public string EventId { get; protected set; } = "";

    /// <summary>False for a button that stays for the event's next run.</summary>
    public virtual bool NeedDestroyAfterFinish => true;

    /// <summary>It has news for the player, and is to be scrolled into view.</summary>
    public bool NeedFocus() => m_lockedWidget.IsLocked && (FirstStream.IsReadyToUnlock(EventId) || FirstStream.IsFirstTimeFocused(EventId));

    public EventStorageData? GetEventData() => Events.GetEventById(EventId);

    /// <summary>
    /// Searched anew at each use, so it turns null as soon as the provider no longer lists the
    /// event.
    /// </summary>
    EventStorageData? Unannounced => Events.GetUnannouncedEvents().FirstOrDefault(data => data.EventId == EventId);

    public virtual void Initialize(string eventName, string eventId)
    {
        (EventName, EventId) = (eventName, eventId);
        Signals.Listen<EventStartedSignal>(m_signals, OnEventStarted);
        Signals.Listen<EventAnnouncedSignal>(m_signals, OnEventAnnounced);
        Signals.Listen<EventPanelShowedSignal>(m_signals, OnPanelShowed);
        Signals.Listen<EventPanelClosedSignal>(m_signals, OnPanelClosed);
        Signals.Listen<EventUpdatedSignal>(m_signals, OnEventUpdated);
        Signals.Listen<CurrencyRewardHasBeenAppliedSignal>(m_signals, OnRewardApplied);
        // Not held by m_signals, so OnDestroyed has to remove it separately.
        Terms.Changed.Add(UpdateView);
        // Events let go of what they had in the old language only after the texts have changed.
        Signals.Listen<LanguageChangedSignal>(m_signals, UpdateView);
        AddListener(OnClick);
    }

    public override void ShowWidget()
    {
        base.ShowWidget();
        UpdateView();
        // IsLocked is up to date only because UpdateView ran just before. The wait runs on its
        // own, with PlayUnlockAnimation to be played when the event is ready.
        if (m_lockedWidget.IsLocked) Unlock.WhenReady(this, EventId, PlayUnlockAnimation).Forget();
    }

    public virtual void EventFinished() { }

    protected virtual void SetEventStartedView(EventStorageData data)
    {
        m_eventsPaletteBindersContainer?.InitializeFor(EventName);
        // A completed event gets no dot for progress. UpdateView may still light it for an
        // unannounced event, so it calls this method first.
        m_notifyRoot.ActiveSelf = data is { IsProgressChanged: true, IsCompleted: false };
        m_eventTimerWidget.Initialize(data);
        m_progressWidget?.ShowWidget(data);
    }

    protected virtual void OnOpenEventPanel()
    {
        // A tap on a button whose event has no data yet ends here.
        if (GetEventData() is not { } data) return;
        m_notifyRoot.ActiveSelf = false;
        // Both panels are taken from the stack before one is chosen. After expiry, an event with
        // all its currency collected but not completed opens the event panel; one that is short of
        // currency, or already completed, opens the finish panel. Before expiry it is the event
        // panel in each case.
        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel, EEventResourcesType.EventFinishPanel);
        // What was collected in time is still won.
        if (data.IsEventExpired() && !(data.IsAllCurrencyCollected && !data.IsCompleted)) Panels.ShowEventFinishPanelForStack(EventName, EventId);
        else Panels.ShowEventPanel(EventName, EventId);
    }

    protected override void OnDestroyed()
    {
        m_signals.Clear();
        Terms.Changed.Remove(UpdateView);
        base.OnDestroyed();
    }

    /// <summary>
    /// Tries the states in order: data of the event, a scheduled entry, an unannounced event. The
    /// first that is found fills the view; with none of them the button is hidden.
    /// </summary>
    protected virtual void UpdateView()
    {
        var data = GetEventData();
        // The lock needs three things: no event data, an event not yet unlocked, and an entry in
        // the schedule of new players. If one is lacking, this is null and the unlocked view is
        // used.
        var locked = data is null && !FirstStream.IsEventUnlocked(EventId) ? FirstStream.GetFirstStreamScheduleData(EventId) : null;
        // An event without a title key has its name translated instead.
        var title = Terms.Translate(Events.GetLocalizationKey(EventName, m_titleLocalizationKeyId) is { Length: > 0 } term ? term : EventName);
        m_titleText.SetText(title);
        m_lockedWidget.SetTitle(title);
        (m_unlockedRoot.ActiveSelf, m_notifyRoot.ActiveSelf) = (locked is null, false);
        m_lockedWidget.Initialize(locked);
        if (data is not null)
        {
            SetEventStartedView(data);
            m_notifyRoot.ActiveSelf |= Unannounced is not null;
        }
        else if (FirstStream.GetScheduledEventData(EventId) is { } coming) PreInitialize(coming);
        else if (Unannounced is { } waiting) ShowAsNew(waiting);
        else Node.ActiveSelf = false;
    }

    void ShowAsNew(EventStorageData waiting)
    {
        m_notifyRoot.ActiveSelf = true;
        m_eventTimerWidget.Initialize(waiting);
        m_progressWidget?.m_progressText.SetText(Terms.Translate("event.is_new"));
    }

    void OnClick()
    {
        if (Unannounced is { } waiting) StartProcessor.AnnounceNow(waiting);
        else OnOpenEventPanel();
    }

    void PreInitialize(EventScheduleData entry)
    {
        m_eventTimerWidget.PreInitialize(entry);
        m_progressWidget?.PreInitialize(entry);
    }

    Task PlayUnlockAnimation()
    {
        // UpdateView hid this root under the lock. It has to be back before the cover fades, or
        // the fade would uncover nothing.
        m_unlockedRoot.ActiveSelf = true;
        return m_lockedWidget.PlayAnimation();
    }

    void OnEventStarted(EventStartedSignal signal) => UpdateFor(signal.EventName);
    void OnEventAnnounced(EventAnnouncedSignal signal) => UpdateFor(signal.EventName);
    void OnPanelClosed(EventPanelClosedSignal signal) => UpdateFor(signal.EventName);
    void OnRewardApplied(CurrencyRewardHasBeenAppliedSignal signal) => UpdateFor(signal.EventName);

    void OnEventUpdated(EventUpdatedSignal signal)
    {
        // Has to come after the update, which resets the dot.
        if (UpdateFor(signal.EventName)) m_notifyRoot.ActiveSelf = true;
    }

    void OnPanelShowed(EventPanelShowedSignal signal)
    {
        if (signal.EventName == EventName) m_notifyRoot.ActiveSelf = false;
    }

    /// <summary>
    /// Signals are matched by the event's name, not its id; the result says whether this button was
    /// meant.
    /// </summary>
    bool UpdateFor(string eventName)
    {
        if (eventName == EventName) UpdateView();
        return eventName == EventName;
    }
}

public sealed class DefaultEventEnterButtonWidget : BaseEventEnterButtonWidget;
