/*
 * Puts a copy of the stack, the hand and their counters into the level's save. SaveDeck runs when
 * the deck is updated, when a move ends and on a full save, each time before the step that follows
 * with the rest of the save. The event variant adds the streak to the same record, from which its
 * gameplay initializer starts the streak again.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Saves the cards with the board.</summary>
public abstract class SolitaireBaseLevelSaveController : BaseSaveController
{
    [Inject] readonly SolitaireDeckController m_deck = null!;

    /// <summary>
    /// A new value disposes the one before, so a repeated Initialize leaves no second subscription,
    /// and null just ends the current one.
    /// </summary>
    readonly SerialDisposable m_subscription = new();

    public override void Initialize(BaseLevelData levelData)
    {
        base.Initialize(levelData);
        m_subscription.Disposable = m_deck.EventDeckUpdated.Subscribe(_ =>
        {
            SaveDeck();
            UpdateSave();
        });
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        m_subscription.Disposable = null;
    }

    public override void SaveAll()
    {
        SaveDeck();
        base.SaveAll();
    }

    protected override void OnEventEndMoveCompleted()
    {
        SaveDeck();
        base.OnEventEndMoveCompleted();
    }

    protected virtual SolitaireDeckStorageData CreateStorageData()
    {
        var hand = m_deck.HandController.Model;
        return new()
        {
            CardsStack = Copy(m_deck.StackController.Model.CardsStack), CardsInHand = [.. hand.Cards.Select(Copy)],
            IsCardsInHandFresh = hand.IsCardsInHandFresh, FreshCounter = hand.FreshCounter, FillCardsCount = hand.FillCardsCount,
            CompleteCharactersBeforeHandFillCounter = m_deck.CompleteCharactersBeforeHandFillCounter,
        };

        // Makes new models, so the record doesn't share its card objects with the cards in play.
        static List<SolitaireCardModel> Copy(IEnumerable<SolitaireCardController> cards) =>
            [.. cards.Select(card => new SolitaireCardModel { Symbol = card.Symbol, AddedOrder = card.Model.AddedOrder })];
    }

    /// <summary>
    /// The board stays saved as it was before its last letter, and so the last card stays too. A card that was still on its way goes after that
    /// letter, when the record may be the next stage's already.
    /// </summary>
    void SaveDeck()
    {
        // The && binds before the ||: an empty stack with cards still in the hand is saved, and
        // only when both are empty does the earlier record stay.
        if (!m_deck.IsInitialized || m_fieldController.IsFieldCompleted() || m_deck.StackController.GetCardsCount() == 0 && m_deck.HandController.Model.IsHandEmpty()) return;
        Save.SolitaireDeckStorage = CreateStorageData();
    }
}

public sealed class SolitaireEndlessSaveController : SolitaireBaseLevelSaveController;

public sealed class SolitaireEventSaveController(SolitaireStreakController streak) : SolitaireBaseLevelSaveController
{
    protected override SolitaireDeckStorageData CreateStorageData()
    {
        // The base makes a new record on each call, so the streak has to be filled in every time.
        var data = base.CreateStorageData();
        (data.StreakCounter, data.StreakTempValue) = (streak.Model.StreakCounter, streak.Model.StreakTempValue);
        return data;
    }
}
