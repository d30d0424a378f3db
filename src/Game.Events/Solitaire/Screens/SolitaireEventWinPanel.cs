/*
 * Offers the tutorial gift on the win screen, after the buttons have come in.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventWinPanel : BookWinPanel<SolitaireEventController, SolitaireRemoteEventLevelsLoader, SolitaireGameplayPanel>
{
    [Inject] SolitaireCompleteTutorialRewardController CompleteTutorialReward { get; set; } = null!;

    protected override async Task ShowButtonsBlock()
    {
        await base.ShowButtonsBlock();
        // May run after each win, because it returns at once while the gift is not due or already
        // claimed.
        CompleteTutorialReward.Initialize();
    }
}

sealed class SolitaireEventWinPanelTemplate : WinPanelTemplate<SolitaireEventWinPanel>;
