using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Kept for its name: the game goes through <see cref="CustomMenuState"/>. The game is at its menu until a level is started.</summary>
public class MenuState : BaseGameState
{
    [Inject] readonly UIManager m_uiManager = null!;

    protected override void OnEnter()
    {
        if (!GameConfig.ShowMenu)
        {
            OnStateComplete();
            return;
        }
        ForgetCover();
        m_uiManager.ShowPanel<MenuPanel>(new MenuPanelData(levelCompleted: GameState.PreviewState is LevelCompleteState));
        if (GameConfig.ShowLevelOnMenu) LevelLoader.Show(callback: Uncover);
        else Uncover();
    }

    protected override void OnExit()
    {
        if (!GameConfig.ShowMenu) return;
        if (GameConfig.SwitchStatesWithTransactPanel) Cover(HideMenu);
        else HideMenu();
    }

    protected override void OnStateComplete() => Machine.SetTrigger(OnNext);

    void HideMenu() => m_uiManager.HidePanel<MenuPanel>();
}
