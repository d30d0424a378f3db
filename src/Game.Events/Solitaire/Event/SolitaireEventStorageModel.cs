using Halvane;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Solitaire;

[StoredAs("EventsModule.Solitaire.Storage.SolitaireEventStorageModel")]
public sealed class SolitaireEventStorageModel : BinaryDataModel<SolitaireEventStorage>, IBookStorageModel, ISolitaireHintsModel, IAutoBindDataModel, IAutoLoadDataModel
{
    public ThematicsEventStorage Books => Data.Books;

    public bool HasBundleWithName(string eventName) => Books.EventBundlesProgress.ContainsKey(eventName);

    public int GetHintsCount(SolitaireHintType hintType) => Data.HintsDict.GetValueOrDefault(hintType);

    public void SaveHintsModel(SolitaireHintModel hintModel)
    {
        Data.HintsDict[hintModel.HintType] = hintModel.HintsCount;
        Save();
    }
}
