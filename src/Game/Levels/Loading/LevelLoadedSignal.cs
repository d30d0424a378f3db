using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

/// <summary>New levels of a mode have come.</summary>
public sealed record LevelLoadedSignal(ELevelMode LevelMode);
