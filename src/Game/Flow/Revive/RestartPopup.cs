using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The last popup, when the level is lost for good: begin it anew, or leave.</summary>
public sealed class RestartPopup : LosePopupWithCurrency
{
    [Wired] internal UIButtonWidget m_closeButtonWidget = null!;

    [Inject] readonly ReviveLocalConfig m_localConfig = null!;
    [Inject] readonly LostLevels m_lostLevels = null!;

    protected override bool TellsPrice => true;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_giveUpButton.SetText(m_lostLevels.GetRestartText(Data?.LevelData));
        m_closeButtonWidget.AddListener(() => OnPopupAction(RevivePopupAction.Home));
        // Nothing is at stake any more: it goes with either button.
        m_failStatsWidget.m_statsContainerActivity.SetActive(false);
        m_stakes.Node.ActiveSelf = false;
        Data?.LevelData.GetCurrentLevelVariant()?.CurrentSubLevelIndex = 0;
        UIManager.HidePanel<EnergyPanel>();
        UIManager.HidePanel<ComplexLevelDefeatPanel>();
        UIManager.UpdatePanel<ReviveFadePanel>(new ReviveFadePanelData { PanelColor = m_localConfig.ReviveFadeColor, ShowMask = false });
    }

    protected override void SendFailScreenUiEvent() { }
}

sealed class RestartPopupTemplate : Template<RestartPopup>
{
    protected override Node Build(RestartPopup popup) => popup.Build(Kit.Badge("heart-full", Kit.Coral),
    [
        Kit.Title("revive.lost"),
        .. popup.BuildStakes("revive.lost_note"),
        Kit.MainButton("common.start_again", out _).With(out popup.m_giveUpButton),
        Kit.TextButton("play.leave_to_menu", out _).With(out popup.m_closeButtonWidget).Priced().PressedByBackKey(),
    ]);
}
