using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Rewards;

/// <summary>The last step before a level: the reel of boosters, if it is due. However the player answers, the level begins.</summary>
public sealed class PreLevelBoosterLevelStartProcessor(
    UIManager uiManager, PreLevelBoosterCore core, PreLevelBoosterModuleProvider provider, PreLevelBoosterCheats cheats, IRaycastBlockerService blocker)
    : ILevelStartProcessor, ILevelRestartProcessor
{
    public int Order => 30;

    public Task<bool> TryStartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token) => Offer(levelData, levelMode, EStartLevelAction.StartLevel);

    public Task<bool> TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token) => Offer(levelData, levelMode, EStartLevelAction.RestartLevel);

    async Task<bool> Offer(BaseLevelData levelData, ELevelMode levelMode, EStartLevelAction action)
    {
        if (!cheats.ForceShowPopup && !(provider.IsAvailableByMode(levelMode) && core.CanShow(levelData, levelMode, action))) return true;
        core.MarkShown();
        if (await uiManager.ShowPanelType<PreLevelBoosterPopupPanel>(new PreLevelBoosterPopupPanelData(levelData, levelMode)) is not { } panel) return true;
        await Wait.Until(() => panel.IsDestroyed || panel.State == PanelState.Hiding);
        // The menu shows through already, and a screen that is opened from it now would stand over the level.
        await blocker.BlockDuring(Wait.Until(() => panel.IsDestroyed).AsTask());
        return true;
    }
}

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
