using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventWinPanel : BookWinPanel<ThematicsEventController, ThematicsRemoteEventLevelsLoader, ThematicsEventGamePanel>;

sealed class ThematicsEventWinPanelTemplate : WinPanelTemplate<ThematicsEventWinPanel>;
