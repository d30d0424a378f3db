/*
 * Fills the menu's row with event buttons and keeps it in step with the events' signals. On
 * initialization the spawn controllers make the first buttons; later ones come through AddButton
 * when an event waits or starts. m_spawnedButtons holds those in the row, and Arrange brings the
 * list and the nodes into the same order. A finished event's button is removed or, if it stays,
 * told of the end.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The row of the events' buttons in the menu. It follows the events as they begin and end.</summary>
public sealed class EventEnterButtonContainer : UIPanelWidget
{
    [Wired] internal Node m_buttonParent = null!;
    [Wired] internal ScrollRect m_scrollView = null!;
    /// <summary>Comes after those of all events.</summary>
    [Wired] internal Node m_lastButton = null!;
    internal float m_focusItemDelay = 0.15f, m_focusItemDuration = 0.25f;

    readonly CompositeDisposable m_subscriptions = [];
    readonly List<BaseEventEnterButtonWidget> m_spawnedButtons = [];

    [Inject] EventEnterButtonFactory Factory { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] IEventEnterButtonSpawnController[] SpawnControllers { get; set; } = [];
    [Inject] EventFinishProcessor FinishProcessor { get; set; } = null!;

    protected override void InternalInitialization()
    {
        // Ended events are dealt with before the controllers ask which events need a button.
        FinishProcessor.TryFinishEvent();
        // Spawn in BaseEventEnterButtonSpawnController is lazy: the buttons are made while
        // AddRange walks the result, so that has to happen inside Log.Try.
        foreach (var controller in SpawnControllers) Log.Try(() => m_spawnedButtons.AddRange(controller.Spawn(m_buttonParent)));
        foreach (var button in m_spawnedButtons) button.ShowWidget();
        Signals.Listen<EventIsWaitingSignal>(m_subscriptions, OnEventIsWaiting);
        Signals.Listen<EventStartedSignal>(m_subscriptions, OnEventStarted);
        Signals.Listen<EventFinishedSignal>(m_subscriptions, OnEventFinished);
        Arrange();
        // Needs the order and the layout from Arrange. The index is -1 when no button asks for
        // focus and 0 when the first one does; neither scrolls.
        var focused = m_spawnedButtons.FindIndex(button => button.NeedFocus());
        // Rows that are all seen have no reason to move.
        if (focused > 0 && m_buttonParent.Rect!.Height > m_scrollView.Rect.Height) m_scrollView.FocusOnItem(m_spawnedButtons[focused].Rect, m_focusItemDelay, m_focusItemDuration);
    }

    protected override void InternalShow() => m_spawnedButtons.ForEach(button => button.Interactable = true);

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        m_subscriptions.Clear();
        // Walks a copy, because Remove changes the list.
        foreach (var button in m_spawnedButtons.ToArray()) Remove(button);
    }

    void Arrange()
    {
        var order = FirstStream.IsActiveAndEnabled()
            ? [.. FirstStream.GetFirstStreamScheduleDataToDisplayList().Select(entry => entry.EventId), .. Events.GetEventsListToStart().Select(data => data.EventId)]
            : Events.GetAllInOrder().ConvertAll(data => data.EventId);
        // IndexOf gives -1 for an event that isn't listed, so its button comes first: with the
        // order a, b, the buttons b, x, a become x, a, b. Buttons of equal place keep their order.
        var sorted = m_spawnedButtons.OrderBy(button => order.IndexOf(button.EventId)).ToList();
        m_spawnedButtons.Clear();
        m_spawnedButtons.AddRange(sorted);
        // Moving each node to the end in turn leaves them in sorted order, with m_lastButton
        // behind them.
        foreach (var button in sorted) button.Node.MoveLast();
        m_lastButton.MoveLast();
        Layout.Rebuild(m_buttonParent.Rect!);
        m_scrollView.VerticalPosition = 1;
    }

    void Remove(BaseEventEnterButtonWidget button)
    {
        m_spawnedButtons.Remove(button);
        // A button that no longer exists is only taken off the list.
        if (!Exists(button)) return;
        button.Node.ActiveSelf = false;
        button.Node.Destroy();
    }

    void OnEventIsWaiting(EventIsWaitingSignal signal) => AddButton(signal.EventName, signal.EventId);
    void OnEventStarted(EventStartedSignal signal) => AddButton(signal.EventName, signal.EventId);

    void AddButton(string eventName, string eventId)
    {
        // If an event signals that it waits and later that it starts, the second signal finds the
        // button here.
        if (m_spawnedButtons.Exists(button => button.EventId == eventId)) return;
        if (Factory.Create(eventName, eventId, m_buttonParent) is not { } added) return;
        m_spawnedButtons.Add(added);
        added.ShowWidget();
        Arrange();
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        foreach (var button in m_spawnedButtons.FindAll(button => button.EventId == signal.EventId))
        {
            if (button.NeedDestroyAfterFinish) Remove(button);
            else button.EventFinished();
        }
    }
}
