/*
 * Binds PreLevelBoosterStorage to a named model, through which the reel's code reads and saves it.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Rewards;

[StoredAs("Zarnock.Boosters.PreLevelBoosterStorageModel")]
public sealed class PreLevelBoosterStorageModel : BinaryDataModel<PreLevelBoosterStorage>, IAutoBindDataModel, IAutoLoadDataModel;
