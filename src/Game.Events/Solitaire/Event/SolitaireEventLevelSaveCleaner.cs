using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventLevelSaveCleaner : BaseBookLevelSaveCleaner
{
    readonly SolitaireEventStorageModel m_storage;

    public SolitaireEventLevelSaveCleaner(SaveLevelsController saveLevels, SolitaireEventStorageModel storage, SolitaireRemoteEventLevelsLoader levels)
        : base(saveLevels, storage, levels) => m_storage = storage;

    public override void TryClearSaveLevels(string bundleId)
    {
        if (m_storage.HasBundleWithName(bundleId)) m_storage.Data.ClearHintsAndGifts();
        base.TryClearSaveLevels(bundleId);
    }
}
