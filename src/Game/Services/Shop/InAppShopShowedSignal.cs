namespace Zarnock.Game.Services;

/// <summary>The shop has opened and wants the screen for itself.</summary>
public sealed record InAppShopShowedSignal;
