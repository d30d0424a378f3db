/*
 * Holds the saved AnalyticsData and measures the time since the first launch, on which the
 * first-week milestones depend.
 */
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
    /// <summary>
    /// Seven times 24 hours in UTC, not calendar days; at exactly seven days it is false.
    /// </summary>
    public bool IsFirstWeek => SinceFirstLaunch < TimeSpan.FromDays(7);

    /// <summary>
    /// LastLaunch starts as yesterday, so the first start differs from it and is noted as a new
    /// day.
    /// </summary>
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
