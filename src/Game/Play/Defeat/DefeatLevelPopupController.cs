using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play.Defeat;

/// <summary>Asks the player what is to become of a lost level.</summary>
public interface IDefeatLevelPopup
{
    void Show(BaseEndgameController endgameController);
}

public sealed class DefeatLevelPopupController(
    UIManager uiManager, FieldCounterController fieldCounterController, ReviveProcessorsContainer reviveProcessorsContainer,
    ReviveRemoteConfig reviveRemoteConfig, IReviveController? reviveController = null) : IDefeatLevelPopup
{
    public void Show(BaseEndgameController endgameController)
    {
        if (reviveRemoteConfig.NewReviveEnabled && reviveController is not null)
        {
            reviveController.ShowRevive(endgameController, fieldCounterController);
            return;
        }
        var data = new DefaultRevivePopupPanelData(endgameController, fieldCounterController);
        var lost = reviveProcessorsContainer.GetRegisteredProcessors().Where(static p => p.IsRequiredToSpawnItem()).ToArray();
        if (lost is [{ ReviveResourceType: EReviveResourceType.Mistakes }]) uiManager.ShowPanel<OutOfMistakesPopupPanelV2>(data);
        else uiManager.ShowPanel<NewOutOfMistakesPopupPanel>(data);
    }
}
