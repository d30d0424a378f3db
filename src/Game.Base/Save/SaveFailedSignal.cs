namespace Zarnock.Game.Save;

/// <summary>Something could not be written. It is tried again for as long as the game runs.</summary>
public sealed record SaveFailedSignal;
