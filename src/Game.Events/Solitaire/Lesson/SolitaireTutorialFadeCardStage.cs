using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Solitaire;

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
