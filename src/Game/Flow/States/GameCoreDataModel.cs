using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

/// <summary>Holds what the last level handed on. Nothing of it is stored.</summary>
[StoredAs("Zarnock.GameCore")]
public sealed class GameCoreDataModel : DataModel<GameCoreDataModel.Record>, IAutoBindDataModel, IAutoLoadDataModel
{
    public SessionArgs LastSessionData { get; } = new();

    public sealed class Record;
}
