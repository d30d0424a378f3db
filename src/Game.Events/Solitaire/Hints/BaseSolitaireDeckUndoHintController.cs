using R3;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Takes back a deal that the player has asked for, as long as no card of it was played.</summary>
public abstract class BaseSolitaireDeckUndoHintController : BaseSolitaireHintController<SolitaireDeckUndoHintView>
{
    public override string CounterId => "solitaire_deck_undo";

    protected override SolitaireHintType HintType => SolitaireHintType.DeckUndo;

    public override void Initialize(ISolitaireHintsModel hintsModel, SolitaireDeckUndoHintView view)
    {
        base.Initialize(hintsModel, view);
        LifeTimeDisposables.Add(DeckController.EventHandChanged.Subscribe(_ => view.SetAvailableState(IsHintAvailable(), instant: false)));
        view.SetAvailableState(IsHintAvailable(), instant: true);
    }

    protected override bool IsHintAvailable() => DeckController.IsInitialized && Hand.IsCardsInHandFresh;

    protected override void OnHintRefused() => View.TriggerInfoPopup();

    protected override void UseHint()
    {
        View.PlayUseAnimation(() => FreezeView(false));
        FreezeView(true);
        Spend("undo");
        DeckController.UndoDeckDeal();
        FireHintUsedEvent(null);
    }
}

public sealed class SolitaireDeckUndoHintController : BaseSolitaireDeckUndoHintController;

/// <summary>Rewards pass it by: they are the event's.</summary>
public sealed class SolitaireEndlessDeckUndoHintController : BaseSolitaireDeckUndoHintController;
