/*
 * Puts a book's entry button and its progress on the menu. The button paints itself by the event
 * name and opens the panel only while no popup is showing. The progress widget asks the book's
 * controller for its numbers, both for an event with stored data and for one that is only
 * scheduled.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Shared;

/// <summary>Has the colours of its book.</summary>
public class ThematicsEventEnterButtonWidget : BaseEventEnterButtonWidget
{
    [Wired] internal PellorPaletteBindersContainer m_pellorPaletteBindersContainer = null!;

    [Inject] PopupStackManager Popups { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        m_pellorPaletteBindersContainer.Initialize(eventName);
    }

    /// <summary>The book would take the menu from under the popups.</summary>
    protected override void OnOpenEventPanel()
    {
        if (!Popups.IsPopupShowing) base.OnOpenEventPanel();
    }
}

public abstract class BookEventEnterProgressWidget<TBooks> : BaseEventEnterProgressWidget where TBooks : BaseBookEventController
{
    [Inject] TBooks Books { get; set; } = null!;

    /// <summary>
    /// The level index counts from 0, so it is also the number of levels won.
    /// </summary>
    public override void ShowWidget(EventStorageData data) =>
        UpdateProgressView(Books.TakeUp(data).CurrentLevelIndex.Value, data.MaxCurrency);

    /// <summary>
    /// Nothing is won before a run, so the bar stands at 0; a book without data gives a total of 0
    /// too.
    /// </summary>
    public override void PreInitialize(EventScheduleData entry) =>
        UpdateProgressView(0, Books.GetEventData(entry.EventName, entry.EventId)?.GetAllLevelCount() ?? 0);
}
