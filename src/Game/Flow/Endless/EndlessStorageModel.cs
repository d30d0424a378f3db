using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

[StoredAs("Project.EndlessMode.Storage.EndlessStorageModel")]
public sealed class EndlessStorageModel : BinaryDataModel<EndlessStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public int CurrentLevelNumber => Data.CurrentLevelNumber;
}
