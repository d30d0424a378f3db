using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events;

/// <summary>Makes some of the buttons of events in the menu.</summary>
public interface IEventEnterButtonSpawnController
{
    IEnumerable<BaseEventEnterButtonWidget> Spawn(Node parent);
}

public sealed class EventEnterButtonFactory(EventPanelShowProcessor templates, Container container)
{
    /// <summary>Null for an event that has no button.</summary>
    public BaseEventEnterButtonWidget? Create(string eventName, string eventId, Node parent)
    {
        if (templates.GetTemplate<BaseEventEnterButtonWidget>(eventName, EEventResourcesType.EventMenuButton) is not { } template) return null;
        var button = container.Instantiate(template, parent);
        button.Initialize(eventName, eventId);
        return button;
    }
}

/// <summary>An event whose bundle is missing gets its button the next time; the bundle is asked for now.</summary>
public abstract class BaseEventEnterButtonSpawnController : IEventEnterButtonSpawnController
{
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] protected IEventFirstStreamModule FirstStream { get; private set; } = null!;
    [Inject] EventEnterButtonFactory Factory { get; set; } = null!;
    [Inject] IEventBundleLoaderCore Bundles { get; set; } = null!;
    [Inject] protected EventCategories Categories { get; private set; } = null!;

    public IEnumerable<BaseEventEnterButtonWidget> Spawn(Node parent) =>
        GetEvents().Select(run => TryCreateButton(run.EventName, run.EventId, parent)).OfType<BaseEventEnterButtonWidget>();

    protected abstract List<(string EventName, string EventId)> GetEvents();

    BaseEventEnterButtonWidget? TryCreateButton(string eventName, string eventId, Node parent)
    {
        var category = Events.GetEventCategory(eventName);
        // A locked button shows its book before that has begun.
        Bundles.TryLoadEventBundle(category, eventName, force: !Events.IsEventStartedById(eventId));
        return Categories[category].Bundles is null || Bundles.IsBundleLoaded(category, eventName) ? Factory.Create(eventName, eventId, parent) : null;
    }
}

public sealed class ActiveEventEnterButtonSpawnController : BaseEventEnterButtonSpawnController
{
    protected override List<(string EventName, string EventId)> GetEvents() => FirstStream.IsActiveAndEnabled()
        ? []
        : [.. Events.GetEventsListToStart().Where(data => !data.IsEventExpired()).Concat(Events.GetCurrentEvents().Where(HasButton))
            .Select(data => (data.EventName, data.EventId))];

    bool HasButton(EventStorageData data) => !data.IsEventExpired() || Categories[Events.GetEventCategory(data.EventName)].KeepsButton;
}

/// <summary>An event that has been unlocked keeps its button while its invitation waits for a quieter moment.</summary>
public sealed class FirstStreamEventEnterButtonSpawnController : BaseEventEnterButtonSpawnController
{
    protected override List<(string EventName, string EventId)> GetEvents() => !FirstStream.IsActiveAndEnabled()
        ? []
        : [.. FirstStream.GetFirstStreamScheduleDataToDisplayList().Select(entry => (entry.EventName, entry.EventId))
            .Union(Events.GetEventsListToStart().Where(data => !data.IsEventExpired()).Select(data => (data.EventName, data.EventId)))];
}
