using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Events;

/// <summary>Sees to it that an event doesn't begin without the pictures that it gives.</summary>
public sealed class RegularEventImageController(CollectionPictureConfig pictures, RewardEventController rewards, IEventPictureLoaderCore loader)
{
    public List<CollectionPictureItemConfig> GetPicturesData(EventScheduleData entry, string rewardId) =>
        [.. (rewards.GetReward(entry.EventName, rewardId)?.GetPictureIds() ?? []).Select(pictures.GetPictureItemConfig).OfType<CollectionPictureItemConfig>()];

    /// <summary>Begins to fetch those that are missing.</summary>
    public bool IsEventImageLoaded(EventScheduleData entry, string rewardId)
    {
        var missing = GetPicturesData(entry, rewardId).FindAll(picture => !loader.IsPictureLoaded(entry.EventName, picture.IllustrationEventName));
        foreach (var picture in missing) loader.TryLoadPicture(entry.EventName, picture.IllustrationEventName).Forget();
        return missing.Count == 0;
    }
}
