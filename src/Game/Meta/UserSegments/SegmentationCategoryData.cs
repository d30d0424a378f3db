using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

public sealed class SegmentationCategoryData
{
    public SegmentationPlacement SegmentationPlacement { get; set; }

    /// <summary>How many days back to look.</summary>
    [UpTo(366)] public int DaysActivityDuration { get; set; }

    /// <summary>The lowest first.</summary>
    public UserGroupData[] GroupData { get; set; } = [];

    /// <summary>The last group whose beginning the value has reached; −1 when it has reached none.</summary>
    public int GetGroup(float value) => Array.FindLast(GroupData, group => group.StartValue <= value)?.GroupNumber ?? -1;
}

/// <param name="StartValue">The lowest value that belongs to the group.</param>
public sealed record UserGroupData(int GroupNumber, float StartValue);
