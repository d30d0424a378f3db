/*
 * Opens the collection panel from the menu's foot, or lets the base class say in a bubble what is
 * still missing.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public sealed class FooterCollectionButtonWidget : FooterButtonWidgetWithLockedBubble
{
    [Inject] CollectionController CollectionController { get; set; } = null!;
    [Inject] ICompletedLevelsCountProvider CompletedLevels { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStreamModule { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    protected override bool IsLocked() => !CollectionController.IsCollectionAvailable();

    /// <summary>
    /// With an available level of 10 and 7 levels completed, the first-stream text is given level
    /// 11, and the other text the 3 levels still to go.
    /// </summary>
    protected override string GetLockedBubbleText() => FirstStreamModule.IsEnabled
        ? LockedTexts.AtLevel(CollectionController.GetAvailableLevel() + 1)
        : LockedTexts.AfterLevels(CollectionController.GetAvailableLevel() - CompletedLevels.GetCompletedLevelsCount());

    protected override void Open() => UIManager.ShowPanel<CollectionPanel>();
}
