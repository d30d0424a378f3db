/*
 * Creates the schedule provider of a category when it is first asked for and keeps it, even when
 * it is null, so Create runs once for each.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events;

public sealed class EventScheduleDataProviderFactory(Container container, EventCategories categories)
{
    readonly Dictionary<EEventCategory, IEventScheduleDataProvider?> m_providers = [];

    public IEventScheduleDataProvider? GetEventScheduleDataProvider(EEventCategory category) =>
        m_providers.TryGetValue(category, out var provider) ? provider : m_providers[category] = Create(categories[category]);

    /// <summary>
    /// A schedule of the definition's own goes before its calendar; with neither, there is no
    /// provider.
    /// </summary>
    IEventScheduleDataProvider? Create(EventCategoryDefinition definition) =>
        definition.Schedule is { } schedule ? schedule(container)
        : definition.Calendar is null ? null : container.Create<CampaignEventScheduleDataProvider>(definition.Category);
}
