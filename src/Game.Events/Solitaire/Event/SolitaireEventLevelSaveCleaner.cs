using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventLevelSaveCleaner(
    LevelRecords levelRecords, SolitaireEventStorageModel storage, SolitaireRemoteEventLevelsLoader levels)
    : BaseBookLevelSaveCleaner(levelRecords, storage, levels);
