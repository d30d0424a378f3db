namespace Zarnock.Game.Events;

public interface IEventOfferStorage
{
    int OfferPurchasingCount { get; }

    /// <summary>Since the game was started, or since the last pause began.</summary>
    int OfferAutoShowCount { get; set; }

    /// <summary>When the last pause began, by the local clock.</summary>
    DateTime OfferAutoShowDate { get; }

    void IncreaseOfferPurchasingCount();
    void SetAutoShowOfferDate(DateTime date);
}
