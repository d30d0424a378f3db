using System.ComponentModel;
using System.Globalization;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Analytics;

public sealed class CombinedEventsConfig
{
    /// <summary>Where the revenue segments are; empty for none.</summary>
    public string CombinedEventsJsonURL = "";
}

/// <summary>Comes after whoever binds the count of completed levels.</summary>
sealed class AnalyticsCombinedEventsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<CombinedEventsConfig>();
        Container.BindAll<CombinedEvents>();
        Container.Bind<CombinedEventsJSONLoader>();
        Container.Bind<IWaiter, CombinedEventsWaiter>();
        if (!DebugSettings.IsEnabled) return;
        Container.Decorate<ICompletedLevelsCountProvider, CompletedLevelsCountProviderTest>();
        Container.BindInterfaces<CompletedLevelsCountTestDisposer>();
        Container.BindDebugPanel<CombinedEventsDebugPanel>();
    }
}

sealed class CombinedEventsWaiter(CombinedEvents combinedEvents, CombinedEventsJSONLoader loader) : AbstractWaiter
{
    public override int Order => -59;

    public override async Task<bool> Execute(CancellationToken token)
    {
        await loader.Load(token);
        combinedEvents.Init();
        return true;
    }
}

/// <summary>Lets a tester pretend to have completed more levels.</summary>
sealed class CompletedLevelsCountProviderTest(ICompletedLevelsCountProvider provider) : ICompletedLevelsCountProvider
{
    public const string Key = "completed_levels_test";

    public int GetCompletedLevelsCount() => Preferences.GetInt(Key, -1) is >= 0 and var pretended ? pretended : provider.GetCompletedLevelsCount();
}

/// <summary>The pretence lasts for one run.</summary>
sealed class CompletedLevelsCountTestDisposer : IInitializable, IDisposable
{
    public void Initialize() => Dispose();
    public void Dispose() => Preferences.Delete(CompletedLevelsCountProviderTest.Key);
}

sealed class CombinedEventsDebugPanel(CombinedEvents combinedEvents, AnalyticsModel model)
{
    const string Name = "Combined Events";

    [Category(Name)] public int HoursSinceFirstLaunch => (int)Math.Round(model.SinceFirstLaunch.TotalHours);
    [Category(Name)] public int DaysSinceFirstLaunch => (int)Math.Round(model.SinceFirstLaunch.TotalDays);

    [Category(Name), DisplayName("Levels DEBUG")]
    public int Levels
    {
        get => Preferences.GetInt(CompletedLevelsCountProviderTest.Key, -1);
        set => Change(_ => Preferences.SetInt(CompletedLevelsCountProviderTest.Key, value));
    }

    [Category(Name), DisplayName("RW Count")]
    public int Videos { get => model.Data.RewardVideoWatchCount; set => Change(data => data.RewardVideoWatchCount = value); }

    [Category(Name)]
    public int Inters { get => model.Data.IntersWatchCount; set => Change(data => data.IntersWatchCount = value); }

    [Category(Name)]
    public int ActiveDays { get => (int)model.Data.ActiveDaysCount; set => Change(data => data.ActiveDaysCount = (uint)Math.Max(value, 0)); }

    [Category(Name)]
    public string Revenue
    {
        get => model.Data.CumulativeRevenue.ToString(CultureInfo.InvariantCulture);
        set => Change(data => data.CumulativeRevenue = decimal.TryParse(value, CultureInfo.InvariantCulture, out var revenue) ? revenue : data.CumulativeRevenue);
    }

    void Change(Action<AnalyticsData> change)
    {
        change(model.Data);
        model.Save();
        combinedEvents.Check();
    }
}
