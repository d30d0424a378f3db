using Zarnock.Engine;

namespace Zarnock.Game.DebugTools;

/// <summary>The kinds of messages that the console counts, and hides.</summary>
public enum ConsoleKind
{
    Error,
    Warning,
    Log,
}

/// <summary>The newest messages of the log, and those of them that the tester wants to see.</summary>
public sealed class ConsoleLog
{
    public const int MaxLogEntries = 1000;

    readonly Queue<ConsoleEntry> m_allLogs = [];
    readonly List<ConsoleEntry> m_filteredLogs = [];
    readonly HashSet<ConsoleKind> m_hidden = [];
    readonly int[] m_counts = new int[3];
    long m_nextLogId;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<ConsoleEntry> FilteredLogs => m_filteredLogs;

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    /// <summary>Only messages that hold it are shown, in whatever case.</summary>
    public string Filter
    {
        get;
        set
        {
            field = value;
            RebuildFilteredList();
        }
    } = "";

    /// <summary>Counts all that are kept, shown or not.</summary>
    public int CountOf(ConsoleKind kind) => m_counts[(int)kind];

    public bool Shows(ConsoleKind kind) => !m_hidden.Contains(kind);

    public void Toggle(ConsoleKind kind)
    {
        if (!m_hidden.Remove(kind)) m_hidden.Add(kind);
        RebuildFilteredList();
    }

    public ConsoleEntry Add(LogEntry message, DateTime time)
    {
        if (m_allLogs.Count == MaxLogEntries) RemoveOldestLog();
        var entry = new ConsoleEntry(m_nextLogId++, time, message.Severity, message.Message, message.StackTrace);
        m_allLogs.Enqueue(entry);
        m_counts[(int)entry.Kind]++;
        if (IsLogVisible(entry)) m_filteredLogs.Add(entry);
        Version++;
        return entry;
    }

    public void Clear()
    {
        m_allLogs.Clear();
        Array.Clear(m_counts);
        RebuildFilteredList();
    }

    void RemoveOldestLog()
    {
        var oldest = m_allLogs.Dequeue();
        m_counts[(int)oldest.Kind]--;
        if (m_filteredLogs is [var first, ..] && first.Id == oldest.Id) m_filteredLogs.RemoveAt(0);
    }

    bool IsLogVisible(ConsoleEntry entry) => Shows(entry.Kind) && entry.Message.Contains(Filter, StringComparison.OrdinalIgnoreCase);

    void RebuildFilteredList()
    {
        m_filteredLogs.Clear();
        m_filteredLogs.AddRange(m_allLogs.Where(IsLogVisible));
        Version++;
    }
}
