/*
 * Keeps UserStorage under a fixed storage name, with its behaviour inherited from BinaryDataModel.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("Project.SourceCode.CustomMeta.Storage.UserStorageModel")]
public sealed class UserStorageModel : BinaryDataModel<UserStorage>, IAutoBindDataModel, IAutoLoadDataModel;
