using R3;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

static class CardTable
{
    /// <summary>That of the level on the screen, if it has one.</summary>
    public static SolitaireDeckController? Deck => Scene.FindFirst<SolitaireDeckController>() is { IsInitialized: true } deck ? deck : null;
}

public sealed class SolitaireTutorialFreezeDeckStage : InstantTutorialStage
{
    internal bool m_isFreeze;

    protected override void Apply() => CardTable.Deck?.SetInteractableKeysSymbol(!m_isFreeze);
}

/// <summary>From now on a hand points at the deck when the player seems to be stuck.</summary>
public sealed class SolitaireTutorialDeckClickStage : InstantTutorialStage
{
    protected override void Apply() => CardTable.Deck?.StackTutorialPresenter.Present();
}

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
            m_target = hand.TopCards.SelectMany(card => Cells.Where(cell => AnswerOf(cell) == card.Symbol)).FirstOrDefault(cell => cell.IsSelectable());
            if (m_target is not null || !hasDeck) break;
            ProjectDebug.SendCrashlytics("Can't find target cell for next tutorial stage.");
            deck.FillHandByCardsFromDeck(SolitaireFillHandReason.FillOnLevelStart);
        }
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

/// <summary>Lights the card that the selected cell wants. Taken back, it leaves the darkness and its other holes.</summary>
public sealed class SolitaireTutorialFadeCardStage : FadeTutorialStage
{
    internal SolitaireTutorialSelectCardStage? m_selectCardStage;

    protected override string FadeId => TutorialHoles.Key;

    protected override bool AddFades()
    {
        var hand = CardTable.Deck?.HandController;
        var slot = hand?.View.Slots.ElementAtOrDefault(hand.Model.FindSlot(AnswerOf(FieldController?.PrimarySelectedCell) ?? ""));
        m_selectCardStage?.SetTargetSlot(slot);
        if (slot is not null) AddFade(slot.Rect, isClipped: false, height: slot.Rect.Height - 40);
        return slot is not null;
    }

    protected override void RemoveFades() => m_fadeWidget.RemoveFade(FadeId);
}

/// <summary>Waits until the card that is lit is played: the darkness covers the others.</summary>
public sealed class SolitaireTutorialSelectCardStage : GuidedTutorialStage
{
    SolitaireSlotView? m_targetSlot;

    public void SetTargetSlot(SolitaireSlotView? slot) => m_targetSlot = slot;

    protected override void Begin()
    {
        if (CardTable.Deck is not { } deck || m_targetSlot is not { } slot)
        {
            Complete();
            return;
        }
        if (m_showFinger) m_tutorialHandWidget.PointAt(slot.Node, shift: 2 * TutorialHandController.BelowLetter);
        ShowPopup();
        PressByKeys(slot.m_buttonWidget.m_targetButton);
        OnLeave(deck.HandController.EventLetterClicked.Subscribe(_ => Finish()).Dispose);
    }
}
