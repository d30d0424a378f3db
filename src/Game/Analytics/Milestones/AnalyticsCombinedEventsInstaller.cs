using System.ComponentModel;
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
