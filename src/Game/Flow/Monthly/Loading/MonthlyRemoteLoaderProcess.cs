using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;

namespace Zarnock.Game.Flow;

/// <summary>Fetches one month: its levels, then its picture. It ends once.</summary>
public sealed class MonthlyRemoteLoaderProcess(string id, MonthlyRemoteLevelsLoader levelsLoader, IEventPictureLoaderCore pictureLoader)
{
    readonly Hook<bool> m_ended = new();

    /// <summary>Tells whether both are on the device now.</summary>
    public event Action<bool> OnProcessEnded { add => m_ended.Add(value); remove => m_ended.Remove(value); }

    /// <summary>The file key of the month.</summary>
    public string Id => id;
    public bool IsLoading { get; private set; } = true;

    /// <param name="loadTrigger">For the reports: "auto", or "manual" when the player asked.</param>
    public void Start(string loadTrigger) => Load(loadTrigger).Forget();

    public void Stop() => ProcessEnd(false);

    public string GetBundleAnalyticsName() => levelsLoader.GetBundleAnalyticsName(id);

    async Task Load(string loadTrigger)
    {
        var isLoaded = false;
        try
        {
            isLoaded = await levelsLoader.RequestBundle(id, loadTrigger) is { } bundle && (await pictureLoader.TryLoadPicture("", bundle.GetBundleIcon(), default)).Result;
        }
        finally
        {
            ProcessEnd(isLoaded);
        }
    }

    void ProcessEnd(bool result)
    {
        if (!IsLoading) return;
        IsLoading = false;
        m_ended.Run(result);
    }
}

public sealed class MonthlyRemoteLoaderFactory(MonthlyRemoteLevelsLoader levelsLoader, IEventPictureLoaderCore pictureLoader)
{
    public MonthlyRemoteLoaderProcess Create(string bundleId) => new(bundleId, levelsLoader, pictureLoader);
}
