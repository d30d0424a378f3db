using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

[StoredAs("Project.SourceCode.EventsModule.Data.ThematicsEventStorageModel")]
public sealed class ThematicsEventStorageModel : BinaryDataModel<ThematicsEventStorage>, IBookStorageModel, IAutoBindDataModel, IAutoLoadDataModel
{
    ThematicsEventStorage IBookStorageModel.Books => Data;

    public bool HasBundleWithName(string eventName) => Data.EventBundlesProgress.ContainsKey(eventName);
}
