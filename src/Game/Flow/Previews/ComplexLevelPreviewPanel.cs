/*
 * Presents the stages of a level before play. The activation element decides whether the level
 * calls for it and opens the panel, which has its widget play the preview. ShowPanel doesn't wait
 * for that: Present runs on by itself, reports the end and closes the panel.
 */
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Tells at its very beginning that a level has stages.</summary>
public sealed class ComplexLevelPreviewActivationElement(IGamePanelActivationElementsContainer container, UIManager uiManager) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 11;

    /// <summary>
    /// Only the first stage counts: a level started at sub-level index 1 shows nothing.
    /// </summary>
    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel && data.LevelData.GetCurrentLevelVariant() is { CurrentSubLevelIndex: 0 } variant && variant.IsComplexLevel();

    public override Task ShowElement(GamePanelActivationData data) => ShowPreviewPanel<ComplexLevelPreviewPanel>(uiManager, data);
}

public sealed class ComplexLevelPreviewPanel : BaseLevelPreviewPanel, IFlourish
{
    [Wired] internal ComplexLevelPreviewWidget m_complexLevelPreviewWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is { } data) Present(data).Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_complexLevelPreviewWidget.HideWidget();
        base.HidePanel(hideInstant);
    }

    /// <summary>
    /// Ends the preview early by the same path as the skip button.
    /// </summary>
    public void Finish() => m_complexLevelPreviewWidget.OnSkipClick();

    async Task Present(BaseLevelPreviewPanelData data)
    {
        await m_complexLevelPreviewWidget.ShowWidget(data.LevelData, data.ShowTrigger);
        data.OnComplete?.Invoke();
        // The panel may have been destroyed during the wait or by the callback, and is then not
        // hidden.
        if (!IsDestroyed) InvokeHidePanel();
    }
}
