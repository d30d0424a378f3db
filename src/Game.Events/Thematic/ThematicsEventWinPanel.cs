using Zarnock.Game.Events;

namespace Zarnock.Game.Screens;

public sealed class ThematicsEventWinPanel : BookWinPanel<ThematicsEventController, ThematicsRemoteEventLevelsLoader, ThematicsEventGamePanel>;

sealed class ThematicsEventWinPanelTemplate : WinPanelTemplate<ThematicsEventWinPanel>;
