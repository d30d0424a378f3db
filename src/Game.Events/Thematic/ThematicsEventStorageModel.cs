using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Thematic;

[StoredAs("Project.SourceCode.EventsModule.Data.ThematicsEventStorageModel")]
public sealed class ThematicsEventStorageModel : BinaryDataModel<ThematicsEventStorage>, IBookStorageModel, IAutoBindDataModel, IAutoLoadDataModel
{
    ThematicsEventStorage IBookStorageModel.Books => Data;

    public bool HasBundleWithName(string eventName) => Data.EventBundlesProgress.ContainsKey(eventName);
}
