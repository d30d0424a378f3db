/*
 * Fits the shared game panel to the levels of a thematic event: its mode, its banner, its count of
 * attempts and its way back. The menu is the panel of the event that the controller names at that
 * moment, and the template below adds the title.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Screens;

/// <summary>The screen of the levels that an event brings.</summary>
public sealed class ThematicsEventGamePanel : BaseGamePanel
{
    [Inject] ThematicsEventController ThematicsEventController { get; set; } = null!;
    [Inject] ThematicsEventStorageModel Storage { get; set; } = null!;
    [Inject] EventPanelShowProcessor EventPanelShowProcessor { get; set; } = null!;

    protected override string BannerPlacement => "Banner_theme_event";

    protected override ELevelMode GetLevelMode() => ELevelMode.ThematicEvent;

    protected override void ShowMenu() =>
        EventPanelShowProcessor.ShowEventPanel(ThematicsEventController.GetCurrentThematicsEventName(), ThematicsEventController.GetCurrentThematicsEventId());

    /// <summary>
    /// One count serves the current event data, whichever level is played, and it is saved at once.
    /// </summary>
    protected override void IncreaseAttemptsCount()
    {
        Storage.Data.Current.AttemptsCount++;
        Storage.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        // The panel is hidden by its own type, after the base class has done its part of the exit.
        UIManager.HidePanel<ThematicsEventGamePanel>();
    }
}

sealed class ThematicsEventGamePanelTemplate : GamePanelTemplate<ThematicsEventGamePanel, ThematicsEventGamePlayInstaller>
{
    protected override Node Title() => Title(new ThematicsEventProgressWidget());
}
