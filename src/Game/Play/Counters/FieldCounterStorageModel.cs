using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Play.Counters;

/// <summary>How often the player has paid to go on in each level.</summary>
[StoredAs("Zarnock.Play.FieldCounterStorageModel")]
public sealed class FieldCounterStorageModel : BinaryDataModel<FieldCounterStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public int GetPurchaseStep(string levelId)
    {
        Data.FieldPurchaseSteps.TryAdd(levelId, 0);
        return Data.FieldPurchaseSteps[levelId];
    }

    public void IncreasePurchaseStep(string levelId)
    {
        Data.FieldPurchaseSteps[levelId] = GetPurchaseStep(levelId) + 1;
        Save();
    }

    /// <summary>Only for a level that has none yet.</summary>
    public void SetPurchaseStep(string levelId, int step)
    {
        Data.FieldPurchaseSteps.TryAdd(levelId, step);
        Save();
    }

    public void ClearPurchaseData(string levelId)
    {
        Data.FieldPurchaseSteps.Remove(levelId);
        Save();
    }
}
