namespace Zarnock.Game.Play.Hints;

/// <summary>The player has got hints.</summary>
public sealed record HintClaimedSignal(int Count);

public sealed record HintSpendSignal;

/// <summary>The player begins, or has ended, to choose a cell for a hint.</summary>
public sealed record HintStatusChangedSignal(bool IsActive);
