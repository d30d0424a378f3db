using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

public sealed class BaseWinPanelPanelData(BaseLevelData levelData, BaseEndgameController endgameController, bool fromDebug) : UIPanelData
{
    public BaseLevelData LevelData => levelData;
    public BaseEndgameController EndgameController => endgameController;
    public bool FromDebug => fromDebug;
}

/// <summary>Takes the won level into the player's progress and leads on.</summary>
[Unfinished("the way the quote is shown, rewards, statistics and progress")]
public sealed class EndlessWinPanel : UiPanelAnimated<BaseWinPanelPanelData>
{
    [Wired] internal Glyphora m_quoteText = null!, m_authorText = null!;
    [Wired] internal UIButtonWidget m_aDefaultNextButton = null!;

    [Inject] GameModel GameModel { get; set; } = null!;
    [Inject] ILevelExit LevelExit { get; set; } = null!;
    [Inject] ISaveService SaveService { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        var (level, variant) = (Data!.LevelData, Data.LevelData.GetCurrentLevelVariant()!);
        m_quoteText.SetText(variant.CurrentTextOriginal);
        m_authorText.SetText(variant.Author);
        GameModel.SessionData.IsSessionWin = true;
        GameStateProvider.CurrentState = EGameState.WinPanel;
        Data.EndgameController.CompleteLevel();
        SignalBus.TryFire(new LevelSaveClearSignal(level.GetLevelId(), IsWin: true));
        SaveService.ApplyChanges();
        m_aDefaultNextButton.AddListener(OnNextButtonClick);
        base.ShowPanel(showInstant);
    }

    void OnNextButtonClick()
    {
        m_aDefaultNextButton.RemoveListener(OnNextButtonClick);
        InvokeHidePanel();
        LevelExit.OnReturnToMenu();
        GameStateProvider.EnterHudFromLevel = true;
        UIManager.HidePanel<EndlessGamePanel>();
        PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();
    }
}

[Unfinished("its looks")]
sealed class EndlessWinPanelTemplate : Template<EndlessWinPanel>
{
    protected override Node Build(EndlessWinPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder);
        return new("EndlessWinPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            Kit.Card(UiRect.Box(920, 700, 0, 200),
                Kit.Text("", 60, out panel.m_quoteText, FontWeight.SemiBold, rect: UiRect.Fill(80, 180, 80, 80)),
                Kit.Text("", 44, out panel.m_authorText, color: Kit.SoftInk, rect: UiRect.Row(80, 80, 0))),
            Kit.MainButton("Next", out _, UiRect.Box(780, 190, 0, -500)).With(out panel.m_aDefaultNextButton),
        };
    }
}
