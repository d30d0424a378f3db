/*
 * Completes the result's data whenever a SessionArgs signal arrives. Title and level number are
 * filled in only where nothing has supplied them yet, while the multiplier and the win flag of the
 * profit are overwritten each time.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>Kept for its name: it counts for the <see cref="ResultPanel"/>. Adds what the usual widgets of the result show.</summary>
public class ResultScreenSessionFiller(User user, SignalBus signals, ResultScreenData resultScreenData, LevelMultipliersConfig levelMultipliersConfig)
    : IInitializable
{
    public void Initialize() => signals.Subscribe<SessionArgs>(OnSessionArgsFill);

    protected virtual void OnSessionArgsFill(SessionArgs session)
    {
        var levelNumber = user.Data.CurrentLevelNumber;
        if (session.GetWidgetArgs<ResultTitleWidgetData>() is null) session.GetOrCreateWidgetArgs<ResultTitleWidgetData>().IsWin = session.IsWin;
        if (session.GetWidgetArgs<ResultLevelWidgetData>() is null) session.GetOrCreateWidgetArgs<ResultLevelWidgetData>().LevelNumber = levelNumber;
        var profit = session.GetOrCreateWidgetArgs<MoneyProfitData>();
        // Level 1 asks with index 0; the count of declined offers goes along as the try.
        profit.Multiplier = levelMultipliersConfig.GetLevelMultiplier(levelNumber - 1, resultScreenData.Data.ProfitMultiplierTryIndex);
        profit.IsWin = session.IsWin;
    }
}
