using Zarnock.Engine;

namespace Halvane.Tests;

/// <summary>Keeps what is logged while it lives.</summary>
sealed class LogCatcher : IDisposable
{
    public LogCatcher() => Log.Written += Entries.Add;

    public List<LogEntry> Entries { get; } = [];

    public void Dispose() => Log.Written -= Entries.Add;
}
