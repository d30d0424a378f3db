using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

/// <summary>Where the groups begin.</summary>
public sealed class UserSegmentationConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("level_activity_segment_data", typeof(SegmentationCategoryData[]))]
    public SegmentationCategoryData[] LevelActivitySegmentData = [];

    [RemoteJSONFieldGrowthbook("purchasing_activity_segment_data", typeof(SegmentationCategoryData[]))]
    public SegmentationCategoryData[] PurchasingActivitySegmentData = [];

    [RemoteJSONFieldGrowthbook("booster_using_segment_data", typeof(SegmentationCategoryData[]))]
    public SegmentationCategoryData[] BoosterUsingSegmentData = [];
}

public sealed class SegmentationCategoryData
{
    public SegmentationPlacement SegmentationPlacement { get; set; }

    /// <summary>How many days back to look.</summary>
    public int DaysActivityDuration { get; set; }

    /// <summary>The lowest first.</summary>
    public UserGroupData[] GroupData { get; set; } = [];

    /// <summary>The last group whose beginning the value has reached; −1 when it has reached none.</summary>
    public int GetGroup(float value) => Array.FindLast(GroupData, group => group.StartValue <= value)?.GroupNumber ?? -1;
}

/// <param name="StartValue">The lowest value that belongs to the group.</param>
public sealed record UserGroupData(int GroupNumber, float StartValue);

public sealed class UserSegmentationProvider(UserSegmentationConfig segmentationConfig)
{
    /// <summary>Null, and an error in the log, when nothing is set up for the placement.</summary>
    public SegmentationCategoryData? GetCategoryData(SegmentationType segmentationType, SegmentationPlacement placement)
    {
        var categories = segmentationType switch
        {
            SegmentationType.LevelActivity => segmentationConfig.LevelActivitySegmentData,
            SegmentationType.PurchaseActivity => segmentationConfig.PurchasingActivitySegmentData,
            SegmentationType.BoosterUsing => segmentationConfig.BoosterUsingSegmentData,
            _ => throw new ArgumentOutOfRangeException(nameof(segmentationType)),
        };
        var data = Array.Find(categories, category => category.SegmentationPlacement == placement);
        if (data is null) Log.Error("No segmentation config by type 'segmentationType' with placement 'placement'");
        return data;
    }
}
