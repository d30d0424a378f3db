/*
 * Puts the stored session state back to its defaults and saves it, but carries ReactivateCount
 * over from the old record.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Rewards;

[StoredAs("Zarnock.Boosters.SessionBoosterStorageModel")]
public sealed class SessionBoosterStorageModel : BinaryDataModel<SessionBoosterStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public void ResetData()
    {
        Persistence = new SessionBoosterStorage { ReactivateCount = Data.ReactivateCount };
        Save();
    }
}
