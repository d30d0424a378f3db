using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Analytics;

[StoredAs("AnalyticsData")]
public sealed class AnalyticsModel : DataModel<AnalyticsData>, IAutoBindDataModel, IAutoLoadDataModel
{
    [Inject] readonly GameTime m_time = null!;

    public TimeSpan SinceFirstLaunch => m_time.UtcNow - Data.FirstLaunch;
    public bool IsFirstWeek => SinceFirstLaunch < TimeSpan.FromDays(7);

    public override void OnCreated()
    {
        (Data.FirstLaunch, Data.LastLaunch, Data.PrevLoginDay) = (m_time.UtcNow, m_time.LocalNow.AddDays(-1), m_time.LocalNow.Date);
        SaveLoaded();
    }
}

sealed class AnalyticsModelInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<ConversionData>();
        Container.Bind<IWaiter, AnalyticsModelWaiter>();
    }
}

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
