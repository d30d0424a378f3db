/*
 * Declares the messages for what happens outside a level, such as in the menu, shop and settings;
 * as records, two with equal contents compare equal.
 */
namespace Zarnock.Game.Play;

// What happens around the levels.

/// <summary>The game is loaded and begins.</summary>
public sealed record GameEnterSignal;

public sealed record LanguageChangedSignal;

/// <summary>
/// Without arguments it reports neither a completed level nor a return from one.
/// </summary>
public sealed record OpenMenuSignal(bool IsLevelCompleted = false, bool IsAfterLevel = false);

public sealed record SettingsButtonEnabledStatusSignal(bool IsEnabled);

public sealed record PurchasesRestoredSignal;

public sealed record ShopClosedSignal(bool FromMenu);

public sealed record ShopOpenSignal;

public sealed record EnergyTryBuySignal;

public sealed record DebugPromotionStartSignal;

public sealed record BoosterTryPurchaseSignal;

public sealed record LevelReviveClickSignal;
