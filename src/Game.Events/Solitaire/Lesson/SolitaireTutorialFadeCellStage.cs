/*
 * Finds the cell for the lesson, lights it and passes it to the select stage. Begin runs
 * FindTarget, which compares the top cards of the hand with the cells whenever the deck is idle,
 * and deals again while nothing fits and cards remain. Only after that does base.Begin run;
 * without m_isShow or an initialized deck it runs at once.
 */
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Lights a cell for which the hand shows a card. Without one it deals until it does, or the deck is used up.</summary>
public sealed class SolitaireTutorialFadeCellStage : FadeTutorialStage
{
    internal SolitaireTutorialSelectCellStage? m_selectCellStage;

    CellController? m_target;

    protected override bool AddFades() => AddFades([m_target]);

    protected override void Begin()
    {
        if (m_isShow && CardTable.Deck is { } deck)
        {
            Run(FindTarget(deck));
            return;
        }
        if (m_isShow) ProjectDebug.SendCrashlytics("Can't find solitaire deck controller for next tutorial stage. Stage will be skipped");
        base.Begin();
    }

    System.Collections.IEnumerator FindTarget(SolitaireDeckController deck)
    {
        while (deck.IsInitialized)
        {
            var (hand, hasDeck) = (deck.HandController.Model, deck.StackController.GetCardsCount() > 0);
            // The first deal comes by itself.
            if (deck.IsBusy || hand.IsHandEmpty() && hasDeck)
            {
                yield return null;
                continue;
            }
            // The order of the cards decides before that of the cells: with top cards B, A and
            // selectable cells A, B, the cell for B is taken.
            m_target = hand.TopCards.SelectMany(card => Cells.Where(cell => AnswerOf(cell) == card.Symbol)).FirstOrDefault(cell => cell.IsSelectable());
            if (m_target is not null || !hasDeck) break;
            ProjectDebug.SendCrashlytics("Can't find target cell for next tutorial stage.");
            deck.FillHandByCardsFromDeck(SolitaireFillHandReason.FillOnLevelStart);
        }
        // The target may still be null here, if the deck ran out or was shut down.
        m_selectCellStage?.SetTargetCell(m_target);
        base.Begin();
    }
}

public sealed class SolitaireTutorialSelectCellStage : GuidedCellTutorialStage
{
    CellController? m_targetCell;

    public void SetTargetCell(CellController? cell) => m_targetCell = cell;

    protected override CellController? FindTarget() => m_targetCell;
}
