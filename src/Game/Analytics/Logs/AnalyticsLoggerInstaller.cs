using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Analytics;

public sealed class AnalyticsLogsConfig
{
    /// <summary>Write every event into a file from the start on.</summary>
    public bool AutoStartLogging;

    /// <summary>The debug console has a page for these files.</summary>
    public bool EnableDebugPanel = true;
}

sealed class AnalyticsLoggerInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AnalyticsLogsConfig>();
        Container.Bind<IAnalyticsLogFormatter, AnalyticsLogFormatter>();
        Container.BindInterfaces<AnalyticsLogWriter>();
        Container.BindInterfaces<AnalyticsLogger>();
        if (GameSettings.Get<AnalyticsLogsConfig>().EnableDebugPanel) Container.BindDebugPanel<LogsDebugPanel>();
    }
}
