/*
 * Shows a preview panel about bombs before play on a board that has them. The activation element
 * decides in CanShow whether the panel is due and opens it in ShowElement; the template fills the
 * panel with its icon and texts.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Board;

/// <summary>Tells of bombs whenever a board begins with some.</summary>
public sealed class CellBombPreviewActivationElement(IGamePanelActivationElementsContainer container, UIManager uiManager, TutorialStorageModel lessons)
    : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 12;

    /// <summary>
    /// Entering a level or changing the field size does not bring the panel up, and neither does a
    /// board without bombs. The words are searched last, only if the trigger and the lesson allow
    /// the panel.
    /// </summary>
    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger is not (ELevelPreviewTrigger.EnterLevel or ELevelPreviewTrigger.ChangeFieldSize)
        // The first time, the lesson on the board says it all.
        && lessons.IsTutorialCompleted(LevelLessons.Bombs) && data.FieldController.GetWordsControllers().Exists(static word => word.HasBomb());

    public override Task ShowElement(GamePanelActivationData data) => ShowPreviewPanel<CellBombPreviewPanel>(uiManager, data);
}

public sealed class CellBombPreviewPanel : DefaultLevelMechanicsPreviewPanel;

sealed class CellBombPreviewPanelTemplate : Template<CellBombPreviewPanel>
{
    protected override Node Build(CellBombPreviewPanel panel) => panel.Build("bomb-plain", Kit.Ink, "play.bombs", Kit.Message(out _, "play.bombs_note"));
}
