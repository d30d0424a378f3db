using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventLevelSaveCleaner(
    SaveLevelsController saveLevels, SolitaireEventStorageModel storage, SolitaireRemoteEventLevelsLoader levels)
    : BaseBookLevelSaveCleaner(saveLevels, storage, levels);
