using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Decides whether the next level may be offered, and holds it ready with its picture.</summary>
public sealed class PictureCluesBundleLoaderController(PictureCluesDataProvider dataProvider, PictureCluesRemoteLevelsLoader levelsLoader, PictureCluesImageLoader imageLoader)
{
    BaseLevelData? m_levelData;
    Sprite? m_sprite, m_previousSprite;
    Task? m_pictureLoad;

    /// <summary>Both the level and its picture.</summary>
    public bool IsBundleLoaded => m_levelData is not null && m_sprite is not null;

    public BaseLevelData? GetCurrentLevelData() => m_levelData;

    public Sprite? GetCurrentSprite() => m_sprite;

    public void ClearData()
    {
        m_levelData = null;
        if (m_sprite is null) return;
        // The board may show this one for a while yet.
        m_previousSprite?.Texture.Destroy();
        (m_previousSprite, m_sprite) = (m_sprite, null);
    }

    /// <summary>In the player's language; none while nobody knows.</summary>
    public async Task<int> GetMaxLevelsCount() => (await levelsLoader.RequestMetafile())?.LevelsCount.GetValueOrDefault(Terms.CurrentLanguage) ?? 0;

    public async Task<bool> IsLevelsEnded() => dataProvider.GetCurrentLevelIndex() >= await GetMaxLevelsCount();

    /// <summary>A level that was begun can be finished, whatever the limits have become.</summary>
    public async Task<bool> IsCurrentBundleAvailable() => dataProvider.IsLevelInProgress || await IsCurrentLevelOpen();

    public async Task<bool> TryLoadCurrentBundle()
    {
        if (!dataProvider.IsModuleEnabled || !await IsCurrentBundleAvailable()) return false;
        await Task.WhenAll(LoadLevel(), LoadPicture());
        return IsBundleLoaded;
    }

    /// <summary>Fetches what will soon be needed.</summary>
    public async Task TryLoadNextBundle()
    {
        if (!dataProvider.IsModuleEnabled || !await IsCurrentLevelOpen()) return;
        if (levelsLoader.GetCurrentBundleIndex() + 1 < await GetMaxLevelsCount() / levelsLoader.GetLevelsCountPerBundle()) levelsLoader.TryLoadNextBundle();
        if (!imageLoader.IsLoaded(dataProvider.GetCurrentPictureName())) await LoadPicture();
    }

    async Task<bool> IsCurrentLevelOpen() => dataProvider.GetCurrentLevelIndex() < dataProvider.GetCurrentMaxLevelsCount() && !await IsLevelsEnded();

    async Task LoadLevel()
    {
        if (m_levelData is null && await levelsLoader.TryLoadBundle("auto")) m_levelData ??= levelsLoader.GetLevelData();
    }

    /// <summary>All who ask meanwhile wait for the same one.</summary>
    Task LoadPicture()
    {
        return m_sprite is not null ? Task.CompletedTask : m_pictureLoad is { IsCompleted: false } ? m_pictureLoad : m_pictureLoad = Load();

        async Task Load() => m_sprite = await imageLoader.LoadSprite(dataProvider.GetCurrentPictureName());
    }
}

public sealed class PictureCluesLevelConfigController(PictureCluesBundleLoaderController bundleLoader) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => bundleLoader.GetCurrentLevelData();
}
