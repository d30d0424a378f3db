using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>A popup with the level's picture, large, and what it is for.</summary>
public abstract class PictureCluesPopupPanel : ClosablePanelAnimated
{
    [Wired] internal Shape m_pictureImage = null!;

    [Inject] PictureCluesBundleLoaderController BundleLoader { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_pictureImage.Sprite = BundleLoader.GetCurrentSprite();
        base.ShowPanel(showInstant);
    }
}

public sealed class PictureCluesInfoPanel : PictureCluesPopupPanel;

public sealed class PictureCluesAnnouncerPanelData(Action? onComplete) : UIPanelData
{
    public Action? OnComplete => onComplete;
}

/// <summary>Presents the mode before its first level.</summary>
public sealed class PictureCluesAnnouncerPanel : PictureCluesPopupPanel, ILevelPresentation
{
    const int Step = 10;
    const string StepName = "announce_popup";

    [Inject] PictureCluesStorageModel StorageModel { get; set; } = null!;
    [Inject] PictureCluesAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        Analytics.SendTutorialStepAnalytics("tutorial_start_step", Step, StepName);
        base.ShowPanel(showInstant);
    }

    protected override void OnCloseButtonClicked()
    {
        Analytics.SendTutorialStepAnalytics("tutorial_complete_step", Step, StepName);
        StorageModel.Data.IsTutorialCompleted = true;
        StorageModel.Save();
        (Data as PictureCluesAnnouncerPanelData)?.OnComplete?.Invoke();
        base.OnCloseButtonClicked();
    }
}

abstract class PictureCluesPopupTemplate<T>(string title) : Template<T> where T : PictureCluesPopupPanel, new()
{
    protected override Node Build(T panel)
    {
        var close = Kit.MainButton("pictures.got_it", out var button).With(out panel.m_closeButtonWidget);
        close.Add(new BackKey(button));
        return Kit.Popup(panel,
            Kit.Title(title),
            new Node("Place", rect: UiRect.Box(100, 560)) { new Node("Picture", rect: UiRect.Box(560, 560)) { (panel.m_pictureImage = new Shape { Corners = Kit.CardCorner }) } },
            Kit.Note("pictures.rule", lines: 3),
            close);
    }
}

sealed class PictureCluesInfoPanelTemplate() : PictureCluesPopupTemplate<PictureCluesInfoPanel>("pictures.question");

sealed class PictureCluesAnnouncerPanelTemplate() : PictureCluesPopupTemplate<PictureCluesAnnouncerPanel>("pictures.title");
