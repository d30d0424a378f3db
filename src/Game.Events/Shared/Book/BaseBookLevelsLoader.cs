using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Shared;

/// <summary>The levels of the current book.</summary>
public abstract class BaseBookLevelsLoader : ChainBaseRemoteLevelsLoader
{
    /// <summary>From this level of a bundle on, the next one is fetched.</summary>
    const int NextBundlePosition = 8;

    readonly BaseBookEventController m_books;
    readonly BaseBookLevelLoaderPathCreator m_paths;

    protected BaseBookLevelsLoader(SignalBus signals, LevelsLoaderController loader, BaseBookEventController books, BaseBookLevelLoaderPathCreator paths)
        : base(signals, loader)
    {
        (m_books, m_paths) = (books, paths);
        loader.Init(paths);
    }

    public override ELevelMode LevelMode => m_books.LevelMode;

    bool HasCurrentBundle => GetCurrentBundleIndex() < m_books.GetMaxBundleIndex();

    public override int GetCurrentLevelIndex() => m_books.GetCurrentCompletedLevelsCount();
    public override string GetBundleAnalyticsName() => m_paths.GetAnalyticsFileName(GetCurrentBundleId());

    public override async Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default) =>
        HasCurrentBundle && await RequestBundle(GetCurrentBundleId(), loadTrigger, token);

    public override void TryLoadNextBundle()
    {
        var isNearEnd = GetCurrentLevelIndex() % GetLevelsCountPerBundle() >= NextBundlePosition;
        if (isNearEnd && GetCurrentBundleIndex() + 1 < m_books.GetMaxBundleIndex()) base.TryLoadNextBundle();
    }

    public override EndlessLevelData? GetLevelData() => HasCurrentBundle ? base.GetLevelData() : null;
}
