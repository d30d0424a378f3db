namespace Zarnock.Game.Services;

/// <summary>Advertisements can be shown from now on.</summary>
/// <param name="AdName">Who brings them.</param>
public sealed record AdsInitedSignal(string AdName);

public sealed record InAppPurchaseStarted;

public sealed record InAppPurchaseFinished;

/// <summary>A purchase begins or has ended.</summary>
public sealed record InAppPurchaseStatusChangedSignal(bool IsPurchaseActive);

/// <summary>The player has paid for a product of the shop.</summary>
public sealed record ProductPurchasedSignal(InAppProductData ProductData, string Placement);

public sealed record ProductPurchaseEndedSignal;
