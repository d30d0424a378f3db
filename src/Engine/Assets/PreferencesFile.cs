using System.Buffers;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Assets;

/// <summary>The preferences of one profile, for as long as its host runs.</summary>
sealed class PreferencesFile : FileWriter.IContent
{
    readonly FileWriter m_writer;
    readonly HashSet<string> m_removed = [];
    SortedDictionary<string, object> m_values = new(StringComparer.Ordinal);
    bool m_isRead;
    int m_triedIn;

    public PreferencesFile(string path)
    {
        Path = path;
        m_writer = new(this);
        if (!TryRead()) Log.Warning($"\"{path}\" can't be opened. It is tried again.");
        // The scene is taken apart after the last frame, and may still set something. A host that ends without having quit was ended by force.
        Host.Ended.Add(() =>
        {
            if (Host.IsQuitting) Flush();
        });
    }

    public GameHost Host { get; } = GameHost.Current;
    public string Path { get; }

    public Task Saving => m_writer.Done;

    public object? Get(string key)
    {
        if (!m_isRead && m_triedIn != Host.Time.Frame) TryRead();
        return m_values.GetValueOrDefault(key);
    }

    public void Set(string key, object value)
    {
        if (Get(key) is { } known && known.Equals(value)) return;
        m_values[key] = value;
        m_writer.Request();
    }

    public void Remove(string key)
    {
        if (!m_isRead) m_removed.Add(key);
        if (m_values.Remove(key) || !m_isRead) m_writer.Request();
    }

    public void Clear()
    {
        m_isRead = true;
        m_values.Clear();
        m_writer.Request();
    }

    public void Flush() => m_writer.Flush();

    /// <summary>
    /// A file that is there but can't be opened now is read later, at the latest before it is written: what it holds must not be lost for the
    /// few values that were set meanwhile.
    /// </summary>
    void Read()
    {
        var values = SafeFile.Read(Path, Preferences.Parse) ?? new(StringComparer.Ordinal);
        foreach (var key in m_removed) values.Remove(key);
        foreach (var (key, value) in m_values) values[key] = value;
        (m_values, m_isRead) = (values, true);
    }

    bool TryRead()
    {
        m_triedIn = Host.Time.Frame;
        try
        {
            Read();
        }
        catch (IOException)
        {
            // Told once, by who made this.
        }
        return m_isRead;
    }

    Task? FileWriter.IContent.Serialize(ArrayBufferWriter<byte> bytes)
    {
        if (!m_isRead) Read();
        Preferences.Serialize(bytes, m_values);
        return null;
    }

    void FileWriter.IContent.Store(ReadOnlySpan<byte> bytes) => SafeFile.Write(Path, bytes);

    void FileWriter.IContent.OnFailed(Exception error, bool isFirst)
    {
        if (isFirst) Log.Write(new(LogSeverity.Error, $"The preferences can't be saved: {error.Message}", error));
    }
}
