/*
 * Runs the introduction of sheets when a board begins. The activation element shows the tutorial
 * if it is still due, then the preview panel, and fires a signal once that is done, which brings
 * in the pad above the board. The panel hands its showing and hiding on to a widget, which spawns
 * the sheet from the controller's pile and disposes it again.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Board;

/// <summary>The first sheet of a board was presented.</summary>
public sealed record CipherSheetPreviewShowSignal;

/// <summary>Presents the first sheet whenever a board begins with some, and before the very first one explains them.</summary>
public sealed class CipherSheetActivationElement(
    IGamePanelActivationElementsContainer container, UIManager uiManager, SignalBus signalBus, CipherSheetStorageModel storageModel)
    : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 20;

    /// <summary>
    /// Entering a level and changing the field size are left out, so neither fires the signal; the
    /// pad then has to come in by its own ShowElement.
    /// </summary>
    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger is not (ELevelPreviewTrigger.EnterLevel or ELevelPreviewTrigger.ChangeFieldSize) && data.LevelData.HasTag(CipherSheetController.Tag);

    public override async Task ShowElement(GamePanelActivationData data)
    {
        // The steps wait for each other: the preview opens after the tutorial has closed, and the
        // signal follows the preview, so the pad does not slide in behind it.
        if (!storageModel.Data.TutorialCompleted) await ShowTutorial();
        await ShowPreviewPanel<CipherSheetPreviewPanel>(uiManager, data);
        signalBus.TryFire<CipherSheetPreviewShowSignal>();
    }

    Task ShowTutorial()
    {
        // Stored before the panel opens, so a player who quits during the tutorial does not get it
        // again. The end callback, run when the panel hides, lets ShowElement go on.
        storageModel.Data.TutorialCompleted = true;
        storageModel.Save();
        return ShowPanel<CipherSheetTutorialPanel>(uiManager, end => new BaseEventTutorialPanelData { OnEventPanelHide = end });
    }
}

public sealed class CipherSheetPreviewPanel : DefaultLevelMechanicsPreviewPanel
{
    [Wired] internal CipherSheetPreviewWidget m_previewWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_previewWidget.ShowWidget();
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        m_previewWidget.HideWidget();
    }
}

/// <summary>Shows the sheet that the board begins with.</summary>
public sealed class CipherSheetPreviewWidget : UiComponent
{
    [Inject] readonly CipherSheetController m_controller = null!;
    [Inject] readonly PoolManager m_poolManager = null!;

    CipherSheetWidget? m_sheet;

    public void ShowWidget()
    {
        // Showing twice would otherwise lose the reference to the earlier sheet, which could then
        // no longer be disposed.
        HideWidget();
        // SetCipherSheet reverses the order of use, so the last element is the sheet used first.
        // An empty pile matches nothing and leaves the place bare.
        if (m_controller.GetCipherSheetData() is [.., var first]) m_sheet = CipherSheetWidget.Spawn(first, Node, m_poolManager, m_controller);
    }

    public void HideWidget()
    {
        m_sheet?.Dispose();
        m_sheet = null;
    }
}

sealed class CipherSheetPreviewPanelTemplate : Template<CipherSheetPreviewPanel>
{
    protected override Node Build(CipherSheetPreviewPanel panel) => panel.Build("quill", Kit.Teal, "play.cipher_sheet", new Node("Place", rect: UiRect.Box(100, 110))
    {
        new Node("Sheet", rect: UiRect.Box(CipherSheetTemplate.Width, CipherSheetTemplate.Height)) { (panel.m_previewWidget = new()) },
    });
}
