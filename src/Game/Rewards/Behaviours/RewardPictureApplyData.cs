using Newtonsoft.Json;
using Zarnock.Game.Events;

namespace Zarnock.Game.Rewards;

/// <summary>What the id of a <see cref="RewardType.Picture"/> tells, for a picture that the game may not know yet.</summary>
public sealed class RewardPictureApplyData
{
    [JsonProperty("event_name")] public string EventName { get; set; } = "";
    /// <summary>For events whose pictures come with the game.</summary>
    [JsonProperty("picture_id")] public string PictureId { get; set; } = "";
    [JsonProperty("picture_data")] public CollectionPictureItemData? PictureItemData { get; set; }
    [JsonProperty("visual_data")] public CollectionPictureVisualData? VisualData { get; set; }

    public static bool IsIn(RewardData reward) => reward.RewardId.StartsWith('{');
}
