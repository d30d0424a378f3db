using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events;

/// <summary>
/// What a kind of event is made of. Its installer binds one of these; the schedule, the menu and the saves need to know nothing else of it.
/// What is left out behaves like a regular event, or isn't there.
/// </summary>
public sealed record EventCategoryDefinition(EEventCategory Category)
{
    /// <summary>Without it the calendar starts no such event.</summary>
    public Func<Container, IEventScheduleDataProvider>? Schedule { get; init; }

    public Func<Container, IEventStartBehaviour> Start { get; init; } = static container => container.Create<RegularEventStartBehaviour>();
    public Func<Container, IEventFinishBehaviour> Finish { get; init; } = static container => container.Create<RegularEventFinishBehaviour>();

    /// <summary>Only for events with remote settings that must not change while they run.</summary>
    public Func<Container, IEventSettingsFixationController>? Fixation { get; init; }

    /// <summary>Only where the goal is not the currency that the schedule names.</summary>
    public Func<Container, IEventGoal>? Goal { get; init; }

    /// <summary>Only where progress is not counted in the event's currency: adds some, for testers.</summary>
    public Action<Container, int>? AddProgress { get; init; }

    /// <summary>Only where a level is not worth its tokens: what the player loses with one, or null for nothing.</summary>
    public Func<Container, int?>? AtStake { get; init; }

    /// <summary>Its button stays in the menu after the end of a run, until the player has seen how that ended.</summary>
    public bool KeepsButton { get; init; }

    /// <summary>Adds to what is reported at the end of a run.</summary>
    public Action<Container, EventStorageData, Dictionary<string, object?>>? Report { get; init; }

    /// <summary>Only for events that are dressed anew for each run: tells which one it is.</summary>
    public Func<Container, string>? StyleId { get; init; }

    /// <summary>Only for events that bring their content in a bundle.</summary>
    public Func<Container, IEventBundleLoaderProvider>? Bundles { get; init; }
}

/// <summary>The definitions of all kinds of events.</summary>
public sealed class EventCategories(List<EventCategoryDefinition> definitions)
{
    public EventCategoryDefinition this[EEventCategory category] =>
        definitions.Find(definition => definition.Category == category) ?? new(category);
}
