using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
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

public interface IAnalyticsLogFormatter
{
    string FormatLog(AnalyticsType analyticsType, AnalyticsEvent analyticsEvent);
}

/// <summary>One line of JSON. A parameter without a value has no type either.</summary>
sealed class AnalyticsLogFormatter : IAnalyticsLogFormatter
{
    public string FormatLog(AnalyticsType analyticsType, AnalyticsEvent analyticsEvent) => new JObject
    {
        ["Time"] = TimeExtensions.GetNowTimestamp(),
        ["EventName"] = analyticsEvent.Name,
        ["AnalyticsType"] = analyticsType.ToString().ToLowerInvariant(),
        ["Parameters"] = new JArray(analyticsEvent.Parameters.Select(parameter => new JObject
        {
            ["Name"] = parameter.Key,
            ["Value"] = new JValue(parameter.Value is null or bool or int or long or float or double or decimal
                ? parameter.Value
                : Convert.ToString(parameter.Value, CultureInfo.InvariantCulture)),
            ["Type"] = parameter.Value?.GetType().FullName,
        })),
    }.ToString(Formatting.None);
}
