using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Notes the day of the last start, before this one takes its place.</summary>
sealed class AnalyticsModelWaiter(AnalyticsModel model, GameTime time) : AbstractWaiter
{
    public override int Order => -76;

    public override Task<bool> Execute(CancellationToken token)
    {
        var lastDay = model.Data.LastLaunch.Date;
        if (lastDay >= model.Data.FirstLaunch && lastDay != time.LocalNow.Date) model.Data.PrevLoginDay = lastDay;
        return Task.FromResult(true);
    }
}
