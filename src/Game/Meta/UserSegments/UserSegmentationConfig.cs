/*
 * Holds one table of categories for each SegmentationType, filled from remote JSON and read
 * through UserSegmentationProvider. The tables start empty, and while they stay so the segments
 * answer −1 and an error is logged.
 */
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
