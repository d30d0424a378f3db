namespace Zarnock.Game.Services;

/// <summary>Kept for its name: menus would go for the shop, but it covers them, and the player comes back to where he was.</summary>
public sealed record InAppShopShowedSignal;
