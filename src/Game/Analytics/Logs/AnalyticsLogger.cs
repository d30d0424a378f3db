using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Lets a tester read what the services were told: a line for each event and service.</summary>
public interface IAnalyticsLogger
{
    bool Enabled { get; }

    /// <summary>Each time into a new file.</summary>
    void StartWrite();
    void StopWrite();
    void WriteLog(AnalyticsType analyticsType, AnalyticsEvent analyticsEvent);
}

sealed class AnalyticsLogger(IAnalyticsLogFormatter formatter, IAnalyticsLogWriter writer, AnalyticsLogsConfig config) : IAnalyticsLogger, IInitializable
{
    public bool Enabled => writer.CurrentLogFilePath != "";

    public void Initialize()
    {
        if (config.AutoStartLogging) Engine.Log.Try(StartWrite);
    }

    public void StartWrite() => writer.StartWrite();
    public void StopWrite() => writer.StopWrite();

    public void WriteLog(AnalyticsType analyticsType, AnalyticsEvent analyticsEvent)
    {
        if (Enabled) writer.AddLine(formatter.FormatLog(analyticsType, analyticsEvent));
    }
}
