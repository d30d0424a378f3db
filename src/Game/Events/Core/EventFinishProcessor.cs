using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>Ends what is over whenever the menu asks for its popups.</summary>
public sealed class EventFinishProcessor(
    EventsModuleDataProvider events, IPopupStackObservable popupStack, EventCategories categories, ClockStorageModel clock, Container container)
    : IPopupStackObserver, IPopupClaim, IInitializable, IDisposable
{
    /// <summary>Before the next run of an event is looked for.</summary>
    public int StackPriority => 1;

    /// <summary>Nothing comes in front of what the player has won.</summary>
    bool IPopupClaim.IsClaiming => events.GetCurrentEvents().Exists(data => GetBehaviour(data.EventName).HasPrize(data));

    public void Initialize() => popupStack.AddObserver(this);
    public void Dispose() => popupStack.RemoveObserver(this);

    public Task UpdatePopupStack()
    {
        TryFinishEvent();
        return Task.CompletedTask;
    }

    public void TryFinishEvent()
    {
        if (clock.Data.IsInDoubt) return;
        // Nor may it take the buttons of the others from there.
        foreach (var data in events.GetCurrentEvents().ToArray()) Log.Try(() => GetBehaviour(data.EventName).TryFinishEvent(data));
    }

    public void ForceFinishEvent(EventStorageData data) => GetBehaviour(data.EventName).TryForceFinishEvent(data);

    public IEventFinishBehaviour GetBehaviour(string eventName) => categories[events.GetEventCategory(eventName)].Finish(container);
}
