using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Screens;

/// <summary>The screen of the levels that an event brings.</summary>
[Unfinished("its looks, and the attempts in the record of the event; there are no such events yet")]
public sealed class ThematicsEventGamePanel : BaseGamePanel
{
    [Inject] ThematicsEventController ThematicsEventController { get; set; } = null!;
    [Inject] EventPanelShowProcessor EventPanelShowProcessor { get; set; } = null!;

    protected override string BannerPlacement => "Banner_theme_event";

    protected override ELevelMode GetLevelMode() => ELevelMode.ThematicEvent;

    protected override void ShowMenu() =>
        EventPanelShowProcessor.ShowEventPanel(ThematicsEventController.GetCurrentThematicsEventName(), ThematicsEventController.GetCurrentThematicsEventId());

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<ThematicsEventGamePanel>();
    }
}
