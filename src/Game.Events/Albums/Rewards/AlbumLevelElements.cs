using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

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

public sealed class AlbumLevelPackPreviewPanel : BaseLevelPreviewPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        Data?.OnComplete?.Invoke();
    }
}

sealed class AlbumLevelPackPreviewPanelTemplate : Template<AlbumLevelPackPreviewPanel>
{
    protected override Node Build(AlbumLevelPackPreviewPanel panel)
    {
        var play = Kit.MainButton("Play", out var button).With(out panel.m_closeButton);
        play.Add(new BackKey(button));
        return Kit.Popup(panel,
            Kit.Title("album.pack"),
            EventKit.Stage(UiRect.Box(100, 360), new AlbumLevelRewardWidget().Build(UiRect.Box(340, 280))),
            Kit.Message(out _, "album.pack_at_stake", 40),
            play);
    }
}
