using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Meta;

/// <summary>Reports what the player owns each time the game is entered.</summary>
public sealed class GameBalanceAnalytics(IAnalytics analytics, HintStorageModel hintStorageModel, ISkipItsCounter skipIts) : IPreLoadInit
{
    public int Order => 1;

    public void PostLoadInit() =>
        analytics.CustomEvent("game_balance", new() { ["hints"] = hintStorageModel.Data.HintCount, ["skipits"] = skipIts.SkipItsCountReactive.CurrentValue });
}
