using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>Adds the booster of the reel to what is reported of its level, and of the videos for it.</summary>
public sealed class PreLevelBoosterAnalyticsEventParameters(PreLevelBoosterStorageModel storageModel) : ICustomAnalyticsEventParameters, IAnalyticsEventParametersProvider
{
    public const string Key = "prebooster_name";

    string m_boosterName = "";

    public void SetBoosterName(string name) => m_boosterName = name;

    public Dictionary<string, object> GetParameters(string analyticsName) => new() { [Key] = m_boosterName };

    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is not (EAnalyticsEvent.PictureCompleteLevel or EAnalyticsEvent.PictureFailLevel)
        && storageModel.Data.ActivatedBoostersList.TryGetValue(levelData.GetLevelId(), out var booster)
            ? new() { [Key] = booster.BoosterId }
            : null;
}
