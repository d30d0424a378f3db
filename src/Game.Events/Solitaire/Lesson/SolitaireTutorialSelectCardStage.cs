/*
 * Holds the lesson until a letter of the hand is clicked, pointing at the slot that the fade stage
 * has passed to SetTargetSlot.
 */
using R3;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Waits until the card that is lit is played: the darkness covers the others.</summary>
public sealed class SolitaireTutorialSelectCardStage : GuidedTutorialStage
{
    SolitaireSlotView? m_targetSlot;

    public void SetTargetSlot(SolitaireSlotView? slot) => m_targetSlot = slot;

    protected override void Begin()
    {
        // Without a deck or a lit slot there is nothing to press, so the stage completes at once
        // and the lesson goes on.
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
