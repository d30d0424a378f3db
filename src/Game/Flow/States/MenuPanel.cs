/*
 * Shows a menu with a start button and, after a won level, may ask for a rating. The button moves
 * no state itself: it reports completion through IStateComplete, and the state that the game is in
 * answers with its trigger. The template builds the button and wires it into the panel.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public sealed class MenuPanelData(bool levelCompleted) : UIPanelData
{
    /// <summary>The menu follows a won level.</summary>
    public bool LevelCompleted => levelCompleted;
}

/// <summary>
/// Kept for its name: players meet the <c>EndlessMenuPanel</c>.
/// The plain menu of <see cref="MenuState"/>: one button, which leads to the next level.
/// </summary>
public class MenuPanel : UiPanel<MenuPanelData>
{
    const string RateUsModule = "RateUsModule";

    [Wired] internal Button m_startButton = null!;

    [Inject] readonly IStateComplete m_stateComplete = null!;
    [Inject] readonly ModulesController m_modulesController = null!;
    [Inject] readonly GameCoreConfig m_gameCoreConfig = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        TryShowRateUs();
    }

    protected virtual void TryShowRateUs()
    {
        // The pattern also fails when Data is null, so a panel shown without data never asks.
        if (Data is { LevelCompleted: true } && m_gameCoreConfig.ShowRateUs) m_modulesController.TryShowModule(RateUsModule);
    }

    /// <summary>
    /// Relies on the game being in a state that answers OnStateComplete; elsewhere a click changes
    /// nothing.
    /// </summary>
    protected virtual void OnStartGame() => m_stateComplete.OnStateComplete();

    /// <summary>
    /// Needs the button already wired, which the template does while it builds the node.
    /// </summary>
    protected override void OnAwake() => m_startButton.Clicked += OnStartGame;
}

/// <summary>
/// The out argument fills m_startButton as the child node is made, so the panel and its tree share
/// one button.
/// </summary>
sealed class MenuPanelTemplate : Template<MenuPanel>
{
    protected override Node Build(MenuPanel panel) => new("MenuPanel", rect: UiRect.Fill())
    {
        panel,
        Kit.MainButton("Start", out panel.m_startButton, UiRect.Box(760, 170, 0, 420, Anchor.Bottom)),
    };
}
