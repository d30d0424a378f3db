using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events;

/// <summary>
/// What a kind of event is made of. Its installer binds one of these; the schedule, the menu and the saves need to know nothing else of it.
/// What is left out behaves like a regular event, or isn't there.
/// </summary>
public sealed record EventCategoryDefinition(EEventCategory Category)
{
    /// <summary>Its runs, for kinds that have no list of their own in <see cref="EventScheduleRemoteConfig"/>.</summary>
    public Func<Container, List<EventScheduleData>>? Calendar { get; init; }

    /// <summary>Says which runs may be started. Without it those of <see cref="Calendar"/> are, as long as the campaign has levels.</summary>
    public Func<Container, IEventScheduleDataProvider>? Schedule { get; init; }

    /// <summary>Its tokens lie on the cells of the campaign's levels.</summary>
    public bool HasTokens { get; init; }

    /// <summary>Only for events with quotes of their own: whether the player can begin one now.</summary>
    public Func<Container, bool>? HasQuotes { get; init; }

    /// <summary>Nothing that is won elsewhere counts for it, so that a run can wait for its invitation. All others begin with the first level of their days.</summary>
    public bool WaitsForInvitation { get; init; }

    /// <summary>The events of this kind, where <c>EventSettingsConfig.json</c> doesn't list them.</summary>
    public IReadOnlyList<EventItemSettings> Events { get; init; } = [];

    /// <summary>What shows them, where <c>EventResourcesConfigContainer.json</c> doesn't say so.</summary>
    public IReadOnlyDictionary<EEventResourcesType, ITemplate> Screens { get; init; } = new Dictionary<EEventResourcesType, ITemplate>();

    /// <summary>How their tokens look, where <c>EventVisualConfigContainer.json</c> doesn't say so.</summary>
    public EventVisualConfigItem? Look { get; init; }

    /// <summary>What they give, where <c>RewardEventConfig.json</c> doesn't say so.</summary>
    public IReadOnlyList<RewardEventData> Rewards { get; init; } = [];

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
public sealed class EventCategories(List<EventCategoryDefinition> definitions, Container container)
{
    public IReadOnlyList<EventCategoryDefinition> All => definitions;

    public EventCategoryDefinition this[EEventCategory category] =>
        definitions.Find(definition => definition.Category == category) ?? new(category);

    public List<EventScheduleData> GetCalendar(EEventCategory category) => this[category].Calendar?.Invoke(container) ?? [];
}
