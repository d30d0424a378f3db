using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("Project.SourceCode.CustomMeta.LevelsSaveStorageModel")]
public sealed class LevelsSaveStorageModel : BinaryDataModel<LevelsSaveStorage>, IAutoBindDataModel, IAutoLoadDataModel;
