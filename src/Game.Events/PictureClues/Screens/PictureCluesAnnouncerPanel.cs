/*
 * Explains the mode in a popup and records that the player has seen it. Showing it sends the start
 * step; the close button sends the complete step, saves the flag and runs the callback from the
 * panel data, which lets the waiting activation go on.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesAnnouncerPanelData(Action? onComplete) : UIPanelData
{
    public Action? OnComplete => onComplete;
}

/// <summary>Presents the mode before its first level.</summary>
public sealed class PictureCluesAnnouncerPanel : PictureCluesPopupPanel, ILevelPresentation, IExplanation
{
    /// <summary>
    /// Shared by the start and the complete event, so that the two pair up.
    /// </summary>
    const int Step = 10;
    const string StepName = "announce_popup";

    [Inject] PictureCluesStorageModel StorageModel { get; set; } = null!;
    [Inject] PictureCluesAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        Analytics.SendTutorialStepAnalytics("tutorial_start_step", Step, StepName);
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
    }

    protected override void OnCloseButtonClicked()
    {
        Analytics.SendTutorialStepAnalytics("tutorial_complete_step", Step, StepName);
        // Saved before the callback, so that whatever it sets going already finds the tutorial
        // done.
        StorageModel.Data.IsTutorialCompleted = true;
        StorageModel.Save();
        (Data as PictureCluesAnnouncerPanelData)?.OnComplete?.Invoke();
        base.OnCloseButtonClicked();
    }
}

sealed class PictureCluesAnnouncerPanelTemplate() : PictureCluesPopupTemplate<PictureCluesAnnouncerPanel>("pictures.title");
