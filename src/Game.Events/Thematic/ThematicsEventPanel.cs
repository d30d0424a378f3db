using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventPanel : BookEventPanel<ThematicsEventController>;

public sealed class ThematicsEventModeWidget : BookEventModeWidget<ThematicsEventController, ThematicsRemoteEventLevelsLoader>;

public sealed class ThematicsEventModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Inject] ThematicsEventController Books { get; set; } = null!;

    protected override int GetCurrentLevelNumber() => Books.GetCurrentLevelInChapter();
}

public sealed class NoThematicsLevelsRootWidget : NoLevelsRootBaseWidget
{
    [Inject] ThematicsRemoteEventLevelsLoader Levels { get; set; } = null!;

    protected override ChainBaseRemoteLevelsLoader BaseLoader => Levels;
}

sealed class ThematicsEventPanelTemplate : BookPanelTemplate<ThematicsEventPanel>
{
    protected override BaseEventLevelModeWidget ModeWidget() => new ThematicsEventModeWidget();
    protected override BaseModeStartButtonWidget StartButton() => new ThematicsEventModeStartButtonWidget { m_levelMode = ELevelMode.ThematicEvent };
    protected override NoLevelsRootBaseWidget NoLevels() => new NoThematicsLevelsRootWidget();
}
