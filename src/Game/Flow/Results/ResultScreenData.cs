using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

public sealed class ResultScreenDataModel
{
    /// <summary>How many offers to multiply the coins were declined since the last one that was accepted.</summary>
    public int ProfitMultiplierTryIndex { get; set; }
}

[StoredAs("Zarnock.ResultScreen")]
public sealed class ResultScreenData : DataModel<ResultScreenDataModel>, IAutoBindDataModel, IAutoLoadDataModel;
