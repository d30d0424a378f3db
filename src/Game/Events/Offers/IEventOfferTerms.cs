namespace Zarnock.Game.Events;

/// <summary>What an event's offer costs, and how often it may come.</summary>
public interface IEventOfferTerms
{
    string? OfferProductId { get; }
    float OfferSalePercent { get; }

    /// <summary>From the start of the event.</summary>
    int OfferLifetimeMinutes { get; }

    int OfferPurchaseLimit { get; }

    /// <summary>So often it comes by itself before it keeps quiet for a while.</summary>
    int OfferReshowCount { get; }

    int OfferReshowCooldownMinutes { get; }
}
