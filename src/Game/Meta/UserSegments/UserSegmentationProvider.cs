/*
 * Finds the category set up for a segmentation type and placement. The type picks one of the
 * config's tables and the placement an entry in it; the segments turn a null answer into group −1.
 * A type without a table throws.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Meta;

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
        // The first match wins, so a second entry for the same placement is not reached.
        var data = Array.Find(categories, category => category.SegmentationPlacement == placement);
        if (data is null) Log.Error("No segmentation config by type 'segmentationType' with placement 'placement'");
        return data;
    }
}
