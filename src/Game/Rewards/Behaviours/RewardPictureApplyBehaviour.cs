/*
 * Puts a picture into the collection, named either by a plain id or by a payload inside the
 * reward's id. Store settles the picture's id first. For a payload, RecordPictureData adds the
 * missing configs and records the picture before it returns the id, so a downloaded picture is
 * known by the time it is collected. With no id in the end, nothing is given.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Events;

namespace Zarnock.Game.Rewards;

/// <summary>A picture for the player's collection.</summary>
public sealed class RewardPictureApplyBehaviour(
    CollectionController collection, RewardEventController eventRewards, CollectionPictureVisualConfig visuals, CollectionPictureConfig pictures,
    EventBundleLocalRecorder recorder, EventsModuleDataProvider events, GameTime time) : BaseRewardApplyBehaviour
{
    protected override bool Store(RewardData reward)
    {
        var id = RewardPictureApplyData.IsIn(reward) ? RecordPictureData(reward.ReadPayload<RewardPictureApplyData>()) : reward.RewardId;
        if (string.IsNullOrEmpty(id)) return false;
        // A picture that the player has keeps its first receive date. The event reward below is
        // tried all the same, and the result is still true.
        if (!collection.HasPicture(id)) collection.SaveCollectionPicture(new() { PictureId = id, ReceiveDate = time.UtcNow, EventYear = time.UtcNow.Year });
        eventRewards.TryApplyRewardConfig(RewardType.Picture, id);
        return true;
    }

    protected override Task Show(IReadOnlyList<BaseRewardItemWidget> items) => Linger(items, 1);

    /// <summary>Makes the picture known, if it is one that is downloaded, and tells its id.</summary>
    string? RecordPictureData(RewardPictureApplyData? data)
    {
        if (string.IsNullOrEmpty(data?.EventName)) return null;
        // Events outside these four categories need only the id from the payload; for the four,
        // None among them, the picture's data must be there.
        if (events.GetEventCategory(data.EventName) is not (EEventCategory.None or EEventCategory.Thematic or EEventCategory.Solitaire or EEventCategory.ThematicForCurrency))
            return data.PictureId;
        if (data.PictureItemData is not { } picture) return null;
        if (data.VisualData is { } visual) visuals.AddPictureData(visual);
        if (!pictures.HasPictureConfig(picture.Id)) pictures.AddPictureConfig(CollectionPictureItemConfig.Of(picture));
        recorder.RecordThematicsEventCollectionPicture(data.EventName, [picture.Id]);
        return picture.Id;
    }
}
