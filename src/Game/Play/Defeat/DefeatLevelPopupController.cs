/*
 * Chooses what the player sees after losing a level: the revive controller's flow when the remote
 * config enables it, and otherwise one of two popups, depending on what has run out.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Play.Defeat;

/// <summary>Asks the player what is to become of a lost level.</summary>
public interface IDefeatLevelPopup
{
    void Show(BaseEndgameController endgameController);
}

public sealed class DefeatLevelPopupController(
    UIManager uiManager, FieldCounterController fieldCounterController, ReviveProcessorsContainer reviveProcessorsContainer,
    ReviveRemoteConfig reviveRemoteConfig, IRaycastBlockerService raycastBlockerService, IReviveController reviveController) : IDefeatLevelPopup
{
    public void Show(BaseEndgameController endgameController)
    {
        if (reviveRemoteConfig.ReviveRemoteData.NewReviveEnabled)
        {
            reviveController.ShowRevive(endgameController, fieldCounterController);
            return;
        }
        var data = new DefaultRevivePopupPanelData(endgameController, fieldCounterController);
        // Keeps the processors that ask for an item to be restored; the mistakes counter does so
        // when its CurrentCount is below 1.
        var lost = reviveProcessorsContainer.GetRegisteredProcessors().Where(static p => p.IsRequiredToSpawnItem()).ToArray();
        // The pattern matches an array of exactly one entry. Mistakes alone open the V2 popup; a
        // different resource, several at once or none at all open the other one.
        var showing = lost is [{ ReviveResourceType: EReviveResourceType.Mistakes }]
            ? uiManager.ShowPanel<OutOfMistakesPopupPanelV2>(data)
            : uiManager.ShowPanel<NewOutOfMistakesPopupPanel>(data);
        // Until the popup is there, the level could be left from under it.
        raycastBlockerService.BlockDuring(showing.Ended).Forget();
    }
}
