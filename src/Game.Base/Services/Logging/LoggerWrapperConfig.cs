/*
 * What LoggerWrapper reads when it opens its session; the defaults let each level through and use
 * a default LogFileConfig.
 */
using Microsoft.Extensions.Logging;

namespace Zarnock.Game.Services;

public sealed record LoggerWrapperConfig
{
    public LogLevel MinimumLogLevel { get; init; } = LogLevel.Trace;

    /// <summary>Keeps one logger for each category.</summary>
    public bool IsCacheLoggers { get; init; } = true;
    public LogFileConfig LogFileConfig { get; init; } = new();
}
