using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Albums;

/// <summary>Tells at the start of a level that it brings a pack, unless something else has come since the last. It is won all the same.</summary>
public sealed class AlbumPackPreviewActivationElement(
    IGamePanelActivationElementsContainer container, IAlbumReviveCurrencyProvider rewards, IPopupAllowance allowance, UIManager uiManager) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 20;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel && rewards.GetCurrentLevelReward() is not null && allowance.HasRoom;

    public override Task ShowElement(GamePanelActivationData data)
    {
        allowance.Spend();
        return ShowPreviewPanel<AlbumLevelPackPreviewPanel>(uiManager, data);
    }
}
