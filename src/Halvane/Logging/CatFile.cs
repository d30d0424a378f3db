using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Writes the whole log to a file of the debug build. A file that has grown large is kept as the previous one, and that one is given up.
/// Whatever goes wrong with the file, the program doesn't hear of it.
/// </summary>
sealed class CatFile : IDisposable
{
    const long MaxBytes = 64 << 20;

    readonly Lock gate = new();
    readonly string path;
    readonly TimeProvider clock;
    readonly long maxBytes;
    StreamWriter? writer;
    long rotationLength;

    internal CatFile(string folder, TimeProvider clock, long maxBytes = MaxBytes)
    {
        path = Path.Combine(folder, "halvane.log");
        this.clock = clock;
        rotationLength = this.maxBytes = maxBytes;
        Try(() =>
        {
            Directory.CreateDirectory(folder);
            Open(FileMode.Append, "play");
        });
        Log.Written += Write;
    }

    /// <summary>Writes a line that is easy to find again.</summary>
    internal void Mark(string label) => WriteLine($"M | ---- {label} ----");

    internal void Clear() => Try(() => Open(FileMode.Create, "cleared"));

    public void Dispose()
    {
        Log.Written -= Write;
        Try(() => writer?.Dispose());
        writer = null;
    }

    void Write(LogEntry entry)
    {
        var level = entry.Severity switch
        {
            LogSeverity.Error or LogSeverity.Exception => 'E',
            LogSeverity.Assert => 'A',
            LogSeverity.Warning => 'W',
            _ => 'I',
        };
        var calls = entry.StackTrace.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        WriteLine(string.Join("\n    ", calls.Prepend($"{level} | {entry.Message}")));
    }

    void WriteLine(string text) => Try(() =>
    {
        if (writer is null) return;
        // Only the main thread can tell the frame for certain.
        writer.WriteLine($"{clock.GetLocalNow():HH:mm:ss.fff} | F{(MainThread.IsCurrent ? "" : "~")}{CoreLoop.Frame} | {text}");
        if (writer.BaseStream.Length < rotationLength) return;
        writer.Dispose();
        if (TryKeepAsPrevious()) Open(FileMode.Create, "rotated");
        else Open(FileMode.Append, "could not be rotated");
        rotationLength = writer.BaseStream.Length + maxBytes;
    });

    /// <summary>Another program may hold the file, or the previous one.</summary>
    bool TryKeepAsPrevious()
    {
        try
        {
            File.Move(path, Path.ChangeExtension(path, ".prev.log"), overwrite: true);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    void Open(FileMode mode, string phase)
    {
        writer?.Dispose();
        writer = new StreamWriter(new FileStream(path, mode, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
        writer.WriteLine($"==== SESSION {clock.GetLocalNow():yyyy-MM-dd HH:mm:ss} | {phase} ====");
    }

    void Try(Action action)
    {
        lock (gate)
        {
            try
            {
                action();
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ObjectDisposedException)
            {
                writer = null;
            }
        }
    }
}
