using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Duels;

/// <summary>The opponent begins when all else that a level presents has been seen.</summary>
public sealed class DuelTowersActivationElement(
    IGamePanelActivationElementsContainer container, DuelTowersEventController controller, LevelModeProvider levelModeProvider)
    : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 100;

    /// <summary>Another size of the board doesn't take the opponent's points.</summary>
    public override bool CanShow(GamePanelActivationData data) =>
        levelModeProvider.GetCurrentLevelMode() == ELevelMode.DuelTowers && data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize;

    public override Task ShowElement(GamePanelActivationData data)
    {
        controller.StartLevelBot(data.LevelData);
        return Task.CompletedTask;
    }
}
