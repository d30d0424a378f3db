using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>A group that the player came into, and what was known of him then.</summary>
public sealed class GrowthbookHistoryItemData
{
    public string GroupId { get; set; } = "";
    public string ExperimentKey { get; set; } = "";
    public int SegmentId { get; set; }
    public string DateTime { get; set; } = "";
    public Dictionary<string, object?> Attributes { get; set; } = [];

    public override string ToString() =>
        $"GroupId {GroupId}\n ExperimentKey {ExperimentKey}\nSegmentId {SegmentId}\nDateTime {DateTime}\nAttributes {JsonConvert.SerializeObject(Attributes)}\n";
}
