using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Rewards;

/// <summary>
/// Offers the reel of boosters after a level: one that was won, for the next of the campaign, or one that was lost, before it begins anew. Nobody
/// who is on the way into a level meets it.
/// </summary>
public sealed class PreLevelBoosterOffer(
    UIManager uiManager, PreLevelBoosterCore core, PreLevelBoosterModuleProvider provider, PreLevelBoosterCheats cheats, LevelBoosterCore levelBoosterCore,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor, EndlessModeProvider endlessModeProvider,
    IRaycastBlockerService blocker, SignalBus signalBus) : ILevelRestartProcessor, IInitializable
{
    /// <summary>Comes after the offer of boosters for a whole while.</summary>
    const int Priority = -1;

    bool m_hasWon;

    public int Order => 30;

    public void Initialize()
    {
        signalBus.Subscribe<LevelCompletedSignal>(signal => m_hasWon |= signal.LevelMode == ELevelMode.Endless);
        signalBus.Subscribe<PopupTriggerSignal>(OnPopupTriggered);
    }

    /// <summary>However the player answers, the level begins.</summary>
    public async Task<bool> TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token)
    {
        if (!IsDue(levelData, levelMode, EStartLevelAction.RestartLevel)) return true;
        core.MarkShown();
        if (await uiManager.ShowPanelType<PreLevelBoosterPopupPanel>(new PreLevelBoosterPopupPanelData(levelData, levelMode)) is not { } panel) return true;
        ArrivalGuard.PutOver(panel.Node);
        await Wait.Until(() => panel.IsDestroyed || panel.State == PanelState.Hiding);
        // The menu shows through already, and a screen that is opened from it now would stand over the level.
        await blocker.BlockDuring(Wait.Until(() => panel.IsDestroyed).AsTask());
        return true;
    }

    bool IsDue(BaseLevelData levelData, ELevelMode levelMode, EStartLevelAction action) =>
        cheats.ForceShowPopup || provider.IsAvailableByMode(levelMode) && core.CanShow(levelData, levelMode, action);

    void OnPopupTriggered(PopupTriggerSignal signal)
    {
        if (signal.TriggerType != PopupTriggerType.UpdateStack || !m_hasWon) return;
        m_hasWon = false;
        if (!core.IsModuleAvailable() || levelConfigController.GetCurrentLevelData(ELevelMode.Endless) is not { } next) return;
        segmentationProcessor.ProcessLevelData(next, ELevelMode.Endless);
        var mode = endlessModeProvider.GetEndlessMode();
        levelBoosterCore.SetLevelData(next);
        levelBoosterCore.SetLevelMode(mode);
        if (IsDue(next, mode, EStartLevelAction.StartLevel))
            signal.AddPopupInfo(new(PopupCategoryType.SessionBooster, Priority, uiManager.GetGuidByPanelType<PreLevelBoosterPopupPanel>(),
                new PreLevelBoosterPopupPanelData(next, mode), core.MarkShown));
    }
}
