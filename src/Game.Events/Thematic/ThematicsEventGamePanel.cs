/*
 * Sets up the game panel for picture book levels: the panel works with the book controller, and
 * its template puts the book's progress into the title.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventGamePanel : BookGamePanel<ThematicsEventController>;

sealed class ThematicsEventGamePanelTemplate : GamePanelTemplate<ThematicsEventGamePanel, ThematicsEventGamePlayInstaller>
{
    protected override Node Title() => Title(new ThematicsEventProgressWidget());
}
