using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

/// <summary>By what rules a level's mask is chosen for a player.</summary>
public sealed class LevelSegmentationConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("level_segmentation_data_list", typeof(List<LevelModeSegmentationData>))]
    readonly List<LevelModeSegmentationData> m_levelSegmentationDataList = [];

    /// <summary>Null for a mode without a choice.</summary>
    public LevelModeSegmentationData? GetLevelModeSegmentationData(ELevelMode levelMode) =>
        m_levelSegmentationDataList.Find(data => data.LevelMode == levelMode);
}
