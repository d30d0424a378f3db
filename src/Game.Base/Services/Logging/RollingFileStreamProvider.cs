using System.Text.Json.Serialization;
using Microsoft.Extensions.Logging;
using Zarnock.Engine;
using ZLogger;

namespace Zarnock.Game.Services;

/// <summary>Queues the lines of its loggers for a writer in the background. While it is stopped, or no file can be opened, they are dropped.</summary>
sealed partial class RollingFileStreamProvider : ILoggerProvider, IAsyncLogProcessor
{
    readonly Lock m_lock = new();
    readonly LogFileConfig m_config;
    readonly TimeProvider m_clock;
    readonly ZLoggerOptions m_options;
    CustomRollingFileStream? m_stream;
    AsyncStreamLineMessageWriter? m_streamWriter;

    public RollingFileStreamProvider(LogFileConfig config, TimeProvider clock)
    {
        (m_config, m_clock, m_options) = (config, clock, new() { TimeProvider = clock });
        if (config.LoggerFileDataFormat == LoggerFileDataFormat.Json)
            m_options.UseJsonFormatter(static json => json.JsonSerializerOptions = new(json.JsonSerializerOptions) { TypeInfoResolver = InsertedValues.Default });
        Continue();
    }

    public string? CurrentLogFileName => m_stream?.FileName;

    public ILogger CreateLogger(string categoryName) => new ZLoggerLogger(categoryName, this, m_options, null);

    public void Post(IZLoggerEntry log)
    {
        lock (m_lock)
        {
            if (m_streamWriter is null) log.Return();
            else m_streamWriter.Post(log);
        }
    }

    /// <summary>Returns when all queued lines are in the file, and it is closed.</summary>
    public void Stop()
    {
        lock (m_lock)
        {
            if (m_streamWriter is not { } writer) return;
            m_streamWriter = null;
            Task.Run(() => writer.DisposeAsync().AsTask()).Wait();
            m_stream!.Dispose();
        }
    }

    /// <summary>Goes on at the end of the same file.</summary>
    public void Continue()
    {
        lock (m_lock)
        {
            if (m_streamWriter is not null) return;
            try
            {
                m_streamWriter = new(m_stream = new(m_config, m_clock, CurrentLogFileName), m_options);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Write(new(LogSeverity.Warning, $"Can't create FileStream: {e.Message}", e));
            }
        }
    }

    public void Dispose() => Stop();

    public ValueTask DisposeAsync() => new(Task.Run(Stop));

    /// <summary>What a message may hold: the shipped program can't find out by itself how to write something.</summary>
    [JsonSerializable(typeof(string)), JsonSerializable(typeof(bool)), JsonSerializable(typeof(int)), JsonSerializable(typeof(long)), JsonSerializable(typeof(double))]
    sealed partial class InsertedValues : JsonSerializerContext;
}
