/*
 * Keeps the saved offers and bonuses of levels, and marks one lost level. ForgetLostLevel drops
 * that level's data unless SetLostLevel("") has lifted the mark after a revival.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Offers;

[StoredAs("Zarnock.Offers.ImpulsiveRewardedStorageModel")]
public sealed class ImpulsiveRewardedStorageModel : BinaryDataModel<ImpulsiveRewardedStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public void ForgetLevel(string levelId)
    {
        // The single | makes both removals run; || would skip the second after a success.
        if (Data.ActiveBonusesDictionary.Remove(levelId) | Data.CurrentShowedInLevel.Remove(levelId)) Save();
    }

    /// <summary>Empty for none.</summary>
    public void SetLostLevel(string levelId)
    {
        if (levelId == Data.NeedClearActiveBonusesLevelId) return;
        (Data.NeedClearActiveBonuses, Data.NeedClearActiveBonusesLevelId) = (levelId != "", levelId);
        Save();
    }

    public void ForgetLostLevel()
    {
        if (Data.NeedClearActiveBonuses) ForgetLevel(Data.NeedClearActiveBonusesLevelId);
        SetLostLevel("");
    }
}
