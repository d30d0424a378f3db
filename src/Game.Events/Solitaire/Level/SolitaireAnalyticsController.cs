/*
 * Listens to the deck between Initialize and DeInitialize and turns its fills and resets into
 * analytics events. Fills are filtered by their reason, while a reset is reported each time.
 */
using R3;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Reports the deals that the player has brought about.</summary>
public sealed class SolitaireAnalyticsController(SolitaireAnalytics analytics, SolitaireDeckController deck, AnalyticsProvider analyticsProvider)
{
    readonly CompositeDisposable m_lifeTimeDisposables = [];

    public void Initialize()
    {
        m_lifeTimeDisposables.Add(deck.EventHandStartFill.Subscribe(OnHandStartFill));
        m_lifeTimeDisposables.Add(deck.EventDeckStartReset.Subscribe(_ => OnDeckStartReset()));
    }

    /// <summary>
    /// Clear keeps the collection usable, so Initialize can subscribe again for the next level.
    /// </summary>
    public void DeInitialize() => m_lifeTimeDisposables.Clear();

    void OnHandStartFill(SolitaireFillHandInfo deal)
    {
        // Other reasons are dropped, such as FillOnLevelStart, with which the lesson deals.
        if (deal.Reason is not (SolitaireFillHandReason.AutoFill or SolitaireFillHandReason.DeckClick)) return;
        var reason = deal.Reason == SolitaireFillHandReason.AutoFill ? "empty_hand" : "button";
        analytics.SendUpdateDeckEvent(reason, "fill_hand", deal.HandCardsCountBeforeFill, deal.CompleteCharactersBeforeFill);
    }

    void OnDeckStartReset()
    {
        // A shuffle is booked as one received and one spent, which leaves the balance of hints at
        // zero.
        analyticsProvider.SendGetItemEvent("hint", "shuffle", "reward", 1, "", "");
        analyticsProvider.SendGameSpendItemEvent("hint", "shuffle", 1, "ingame_spend", includeInGameParameters: true);
        analytics.SendUpdateDeckEvent("rewarded", "shuffle", deck.HandController.Model.GetCardsCount(), deck.CompleteCharactersBeforeHandFillCounter);
    }
}
