using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>The screen of a level with its picture above the board.</summary>
public sealed class PictureCluesGamePanel : BaseGamePanel
{
    [Inject] PictureCluesStorageModel StorageModel { get; set; } = null!;
    [Inject] PictureCluesAnalytics PictureCluesAnalytics { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override ELevelMode GetLevelMode() => ELevelMode.PictureClues;

    protected override void ShowMenu() => PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();

    protected override void IncreaseAttemptsCount()
    {
        StorageModel.Data.AttemptsCount++;
        StorageModel.Save();
    }

    protected override void SendLevelStartEvent(BaseLevelData levelData)
    {
        base.SendLevelStartEvent(levelData);
        PictureCluesAnalytics.SendStartLevelEvent(levelData);
        if (StorageModel.Data.FirstLevelAnalyticsStartStepSent) return;
        PictureCluesAnalytics.SendTutorialStepAnalytics("tutorial_start_step", 20, "first_level");
        StorageModel.Data.FirstLevelAnalyticsStartStepSent = true;
        StorageModel.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<PictureCluesGamePanel>();
    }
}

/// <summary>The picture above the board. A tap shows it large.</summary>
public sealed class PictureCluesGameplayWidget : FadingGamePanelElement
{
    [Wired] internal Shape m_pictureCluesImage = null!;
    [Wired] internal Button m_infoButton = null!;

    [Inject] PictureCluesBundleLoaderController BundleLoader { get; set; } = null!;
    [Inject] BaseFieldController FieldController { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public override void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel)
    {
        DeInitializeGamePanelElement();
        m_pictureCluesImage.Sprite = BundleLoader.GetCurrentSprite();
        FieldController.SetTopPadding(this, Rect.Height);
        m_infoButton.Clicked += OnOpenInfo;
    }

    public override void DeInitializeGamePanelElement() => m_infoButton.Clicked -= OnOpenInfo;

    void OnOpenInfo() => UIManager.ShowPanel<PictureCluesInfoPanel>();
}

public sealed class PictureCluesProgressWidget : BaseQuoteProgressWidget
{
    public PictureCluesProgressWidget() => m_localizationKey = "pictures.level";

    [Inject] PictureCluesDataProvider DataProvider { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData) => m_progressText.SetText(GetTranslation(DataProvider.GetCurrentLevelIndex() + 1));
}

sealed class PictureCluesGamePanelTemplate : GamePanelTemplate<PictureCluesGamePanel, PictureCluesGamePlayInstaller>
{
    const float Top = 210, Size = 300;

    protected override Node Title()
    {
        var widget = new PictureCluesGameplayWidget();
        var picture = Kit.Card(UiRect.Box(Size, Size, 0, -Top, Anchor.Top),
            new Node("Picture", rect: UiRect.Fill(12, 12, 12, 12)) { (widget.m_pictureCluesImage = new Shape { Corners = Kit.CardCorner - 12, RaycastTarget = false }) });
        picture.Add(widget);
        picture.Add(widget.m_canvasGroup = new CanvasGroup { Alpha = 0 });
        picture.Add(widget.m_infoButton = new Button { Transition = ControlTransition.None });
        return new("Head", rect: UiRect.Fill()) { Title(new PictureCluesProgressWidget()), picture.Lit(Kit.CardCorner) };
    }
}
