/*
 * Load and the public Show both go through LoadAsync, which keeps one Resource per level id and
 * opens it on first use. Once the asset is there, the private Show removes the level before it and
 * sets up the new one, either from its own template or on the common m_levelObject. Hiding keeps
 * the resource for another showing; TryUnload and the loader's own destruction release it.
 */
using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Levels;

/// <summary>Loads the parts of levels that the settings list, and shows one at a time.</summary>
public sealed class LevelLoader : Component, ILevelLoader
{
    /// <summary>Shows those levels that have no template of their own.</summary>
    internal LevelInfo? m_levelObject;

    [Inject] readonly Container m_container = null!;
    [Inject] readonly ILevelsProvider m_levelsProvider = null!;
    [Inject] readonly LevelsConfigAddressable m_levelsConfig = null!;

    readonly ReactiveProperty<LevelInfo?> m_currentLevel = new(null);
    /// <summary>
    /// Holds loads that are still running as well as finished ones, so a second request for an id
    /// awaits the same task instead of opening the asset again.
    /// </summary>
    readonly Dictionary<string, Resource> m_resources = [];

    /// <summary>The one that was shown last.</summary>
    public ReadOnlyReactiveProperty<LevelInfo?> CurrentLevelReactive => m_currentLevel;
    public string? CurrentLevelId { get; private set; }
    public bool IsLevelShowed { get; private set; }

    /// <summary>
    /// The callback is passed for success and for failure, so its call doesn't prove that the level
    /// was loaded.
    /// </summary>
    public void Load(string? levelId = null, Action? callback = null) => LoadAsync(levelId ?? m_levelsProvider.GetTargetSubLevelId(), _ => callback?.Invoke(), callback).Forget();

    public void Show(string? levelId = null, Action? callback = null, bool reshow = false)
    {
        var id = levelId ?? m_levelsProvider.GetTargetSubLevelId();
        LoadAsync(id, asset =>
        {
            // Checked after the load, not at the request, so a level that came onto the screen
            // meanwhile isn't built twice.
            if (reshow || id != CurrentLevelId || !IsLevelShowed) Show(id, asset);
            callback?.Invoke();
        }, callback).Forget();
    }

    public bool TryHideCurrentLevel()
    {
        if (!IsLevelShowed || m_currentLevel.Value is not { } level) return false;
        level.DeInitialize();
        // The common node is only switched off because later levels use it again; a node made from
        // a template belongs to one showing and is destroyed.
        if (level == m_levelObject) level.Node.ActiveSelf = false;
        else level.Node.Destroy();
        IsLevelShowed = false;
        return true;
    }

    /// <summary>Gives up what a level was loaded from, and the level if it is shown.</summary>
    public void TryUnload(string levelId)
    {
        if (levelId == CurrentLevelId)
        {
            // The level must leave the screen before the resource it was made from is released.
            TryHideCurrentLevel();
            CurrentLevelId = null;
        }
        if (m_resources.Remove(levelId, out var resource)) resource.Release();
    }

    protected override void OnDestroyed()
    {
        foreach (var resource in m_resources.Values) resource.Release();
    }

    /// <param name="onFailed">There is no such level, it can't be loaded, or it was given up meanwhile.</param>
    async Task LoadAsync(string levelId, Action<object> onLoaded, Action? onFailed)
    {
        var resource = m_resources.GetValueOrDefault(levelId);
        object asset;
        try
        {
            resource ??= m_resources[levelId] = Open(m_levelsConfig.GetLevel(levelId));
            asset = await resource.Asset;
        }
        catch
        {
            // The next request tries again, and nobody waits for ever.
            if (m_resources.GetValueOrDefault(levelId) == resource) m_resources.Remove(levelId);
            // A destroyed loader calls nobody back, neither here nor after a successful load.
            if (!IsDestroyed) onFailed?.Invoke();
            throw;
        }
        if (IsDestroyed) return;
        // TryUnload may have removed the entry during the await, and a new request may have put
        // another in its place. This asset is then no longer held for the id and must not be
        // shown.
        if (m_resources.GetValueOrDefault(levelId) == resource) onLoaded(asset);
        else onFailed?.Invoke();
    }

    static Resource Open(string address)
    {
        // An address leads either to a template or to a LevelConfig for the common node. Task<T>
        // can't be converted to Task<object>, so Widen awaits the one and returns the other.
        if (AssetCatalog.Has<ITemplate<LevelInfo>>(address))
        {
            var template = AssetCatalog.Load<ITemplate<LevelInfo>>(address);
            return new(Widen(template.Task), template.Release);
        }
        var config = AssetCatalog.Load<LevelConfig>(address);
        return new(Widen(config.Task), config.Release);

        static async Task<object> Widen<T>(Task<T> task) where T : class => await task;
    }

    void Show(string levelId, object asset)
    {
        // Only a different level is unloaded. Showing the same id again must keep its resource,
        // since the asset passed in comes from it.
        if (CurrentLevelId is { } previous && previous != levelId) TryUnload(previous);
        TryHideCurrentLevel();
        var level = asset is ITemplate<LevelInfo> template
            ? m_container.Instantiate(template, Node)
            : m_levelObject ?? throw new InvalidOperationException($"Nothing can show the level \"{levelId}\".");
        level.Node.ActiveSelf = true;
        // A template is no LevelConfig, so a level made from one is initialized with null.
        level.Initialize(asset as LevelConfig);
        (CurrentLevelId, IsLevelShowed, m_currentLevel.Value) = (levelId, true, level);
    }

    sealed record Resource(Task<object> Asset, Action Release);
}
