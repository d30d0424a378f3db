/*
 * Ties the win panel of a mode to a book: the book's controller gives the level mode and the event
 * to return to, the loader brings further levels, and the type parameter names the game panel to
 * hide.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Shared;

/// <summary>The result of a level that belongs to a picture book.</summary>
public abstract class BookWinPanel<TBooks, TLevels, TGamePanel> : CustomModeWinPanel
    where TBooks : BaseBookEventController where TLevels : BaseBookLevelsLoader where TGamePanel : BaseGamePanel
{
    public override ELevelMode LevelMode => Books.LevelMode;

    [Inject] TLevels LevelsLoader { get; set; } = null!;
    [Inject] EventPanelShowProcessor EventPanelShowProcessor { get; set; } = null!;
    [Inject] TBooks Books { get; set; } = null!;

    protected override void Prepare()
    {
        base.Prepare();
        // Asked for as the result is prepared, before the player leaves for the next level.
        LevelsLoader.TryLoadNextBundle();
    }

    protected override void ShowMenuScreen() =>
        EventPanelShowProcessor.ShowEventPanel(Books.GetCurrentThematicsEventName(), Books.GetCurrentThematicsEventId());

    protected override void HideGamePanel() => UIManager.HidePanel<TGamePanel>();
}
