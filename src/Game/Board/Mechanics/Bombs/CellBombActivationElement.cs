/*
 * Runs the bombs' start as one step of the game panel's activation, if any word on the board has a
 * bomb. Bind must hand over the controller first; without one, as after Dispose, showing the
 * element does nothing.
 */
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Board;

/// <summary>Starts the bombs when everything else was presented. The player waits until the first one counts.</summary>
public sealed class CellBombActivationElement(IGamePanelActivationElementsContainer container, IRaycastBlockerService raycastBlockerService)
    : GamePanelActivationElement(container), IDisposable
{
    BombsController? m_controller;

    public override int ActivationOrder => 30;

    public void Bind(BombsController controller)
    {
        m_controller = controller;
        Initialize();
    }

    public void Dispose()
    {
        m_controller = null;
        LateDispose();
    }

    public override bool CanShow(GamePanelActivationData data) => data.FieldController.GetWordsControllers().Exists(static word => word.HasBomb());

    public override async Task ShowElement(GamePanelActivationData data)
    {
        // Input stays blocked until the task of StartMechanic ends.
        if (m_controller is not null) await raycastBlockerService.BlockDuring(m_controller.StartMechanic());
    }
}
