/*
 * Copies what the category definitions bring themselves into the settings, resources and rewards,
 * where the other lookups search. It runs once while loading, before the schedule is validated and
 * old saves are migrated.
 */
namespace Zarnock.Game.Events;

/// <summary>Adds to the settings what the definitions of events say themselves.</summary>
sealed class EventDefinitionInitialization(
    EventCategories categories, EventSettingsConfig settings, EventResourcesConfigContainer resources, RewardEventConfig rewards) : IEventConfigInitialization
{
    public void InitializeConfig()
    {
        foreach (var definition in categories.All)
        {
            if (definition.Events.Count > 0) settings.AddCategory(definition.Category, definition.Events);
            if (definition.Screens.Count > 0) resources.AddCategory(definition.Category, definition.Screens);
            foreach (var reward in definition.Rewards) rewards.AddRewardData(reward);
        }
    }
}
