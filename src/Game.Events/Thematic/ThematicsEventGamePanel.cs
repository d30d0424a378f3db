using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;

namespace Zarnock.Game.Screens;

public sealed class ThematicsEventGamePanel : BookGamePanel<ThematicsEventController>;

sealed class ThematicsEventGamePanelTemplate : GamePanelTemplate<ThematicsEventGamePanel, ThematicsEventGamePlayInstaller>
{
    protected override Node Title() => Title(new ThematicsEventProgressWidget());
}
