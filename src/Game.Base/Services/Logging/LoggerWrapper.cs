using Microsoft.Extensions.Logging;
using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Services;

/// <summary>
/// The game's log files: a logger for each category, all in one file that makes way for the next when it is full. What the main
/// thread says in the common log goes there too.
/// </summary>
public static class LoggerWrapper
{
    static readonly Lock s_lock = new();
    static Session? s_session;

    public static bool IsInited => s_session is not null;

    /// <summary>Empty before the first logger was asked for, and when no file can be written.</summary>
    public static string CurrentLogFileName => s_session?.Files.CurrentLogFileName ?? "";

    public static ILogger GetLogger(string categoryName)
    {
        lock (s_lock)
        {
            if (s_session is null) InitWithConfig(new());
            return s_session!.GetLogger(categoryName);
        }
    }

    /// <summary>Only the first call counts.</summary>
    public static void InitWithConfig(LoggerWrapperConfig config)
    {
        lock (s_lock)
        {
            if (s_session is not null) return;
            var host = GameHost.Current;
            LogsCleanupProvider.TryCleanupLogs(config.LogFileConfig);
            s_session = new(config, host);
            host.Ended.Add(End);
        }
    }

    /// <summary>Closes the file, with all that was logged until now. What is logged from here on is lost.</summary>
    public static void StopLogStream() => s_session?.Files.Stop();

    public static void ContinueLogStream() => s_session?.Files.Continue();

    static void End()
    {
        lock (s_lock)
        {
            s_session?.Dispose();
            s_session = null;
        }
    }

    sealed class Session : IDisposable
    {
        readonly LoggerWrapperConfig m_config;
        readonly LoggerFactory m_factory;
        readonly GlobalLogInterceptor m_interceptor;
        readonly Dictionary<string, ILogger> m_loggers = [];

        public Session(LoggerWrapperConfig config, GameHost host)
        {
            m_config = config;
            Files = new(config.LogFileConfig, host.Time.Clock);
            m_factory = new([Files], new LoggerFilterOptions { MinLevel = config.MinimumLogLevel });
            m_interceptor = new(GetLogger("Intercepted"), host);
            Log.Written += m_interceptor.HandleLog;
        }

        public RollingFileStreamProvider Files { get; }

        public ILogger GetLogger(string category) =>
            !m_config.IsCacheLoggers ? m_factory.CreateLogger(category)
            : m_loggers.TryGetValue(category, out var logger) ? logger
            : m_loggers[category] = m_factory.CreateLogger(category);

        public void Dispose()
        {
            Log.Written -= m_interceptor.HandleLog;
            m_factory.Dispose();
            Files.Dispose();
        }
    }
}
