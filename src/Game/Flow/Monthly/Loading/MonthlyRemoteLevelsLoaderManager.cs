namespace Zarnock.Game.Flow;

/// <summary>Knows which months are on their way, so that none is fetched twice at once.</summary>
public sealed class MonthlyRemoteLevelsLoaderManager(MonthlyRemoteLoaderFactory remoteLoaderFactory)
{
    readonly Dictionary<string, MonthlyRemoteLoaderProcess> m_currentProcesses = [];

    public MonthlyRemoteLoaderProcess? GetLoaderProcess(string bundleId) => m_currentProcesses.GetValueOrDefault(bundleId);

    public bool HasLoaderProcess(string bundleId) => m_currentProcesses.ContainsKey(bundleId);

    /// <summary>The one that runs, or a new one that is still to be started. It is forgotten at its end, even if nobody watches any more.</summary>
    public MonthlyRemoteLoaderProcess CreateLoaderProcess(string bundleId)
    {
        if (GetLoaderProcess(bundleId) is { } running) return running;
        var process = m_currentProcesses[bundleId] = remoteLoaderFactory.Create(bundleId);
        process.OnProcessEnded += _ =>
        {
            if (GetLoaderProcess(bundleId) == process) RemoveProcess(bundleId);
        };
        return process;
    }

    public void RemoveProcess(string bundleId) => m_currentProcesses.Remove(bundleId);

    /// <summary>Fetches a month that the player did not ask for.</summary>
    public void LoadBundle(string bundleId)
    {
        if (!HasLoaderProcess(bundleId)) CreateLoaderProcess(bundleId).Start("auto");
    }
}
