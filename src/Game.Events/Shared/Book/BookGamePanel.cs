using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Shared;

/// <summary>The screen of the levels that a picture book brings.</summary>
public abstract class BookGamePanel<TBooks> : BaseGamePanel where TBooks : BaseBookEventController
{
    [Inject] TBooks Books { get; set; } = null!;
    [Inject] EventPanelShowProcessor EventPanelShowProcessor { get; set; } = null!;

    protected override string BannerPlacement => "Banner_theme_event";

    protected override ELevelMode GetLevelMode() => Books.LevelMode;

    protected override void ShowMenu() => EventPanelShowProcessor.ShowEventPanel(Books.GetCurrentThematicsEventName(), Books.GetCurrentThematicsEventId());

    protected override void IncreaseAttemptsCount() => Books.IncreaseAttemptsCount();

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        InvokeHidePanel();
    }
}
