/*
 * The file behind the analytics log: opening, closing and adding lines, and where the files lie.
 */
namespace Zarnock.Game.Analytics;

public interface IAnalyticsLogWriter
{
    string[] SavedLogsPaths { get; }

    /// <summary>Empty while none is open.</summary>
    string CurrentLogFilePath { get; }

    void StartWrite();
    void StopWrite();
    void AddLine(string log);
}
