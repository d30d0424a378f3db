using Zarnock.Game.Board;

namespace Zarnock.Game.Rewards;

public sealed record LevelBoosterActivatedSignal(string LevelId, EGameBoosterType Type);

public sealed record GlobalBoosterStatusChangedSignal(EGameBoosterType Type, bool IsBoosterActive);

/// <summary>A booster or a hint did its work in a level.</summary>
public sealed record BoosterUsedSignal(string LevelId, string BoosterName = "", CellController? CellSolvedByBooster = null, int OpenLetterCount = 0);
