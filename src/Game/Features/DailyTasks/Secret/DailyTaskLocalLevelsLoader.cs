using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The secret levels that came with the program, for days on which the server has none.</summary>
public sealed class DailyTaskLocalLevelsLoader(SaveLevelsController saveLevelsController, DailyTaskStorageModel storageModel)
{
    readonly Dictionary<SystemLanguage, List<LevelVariant>> m_cachedLevels = [];

    /// <summary>The text asset with the levels of a language.</summary>
    public static string AssetOf(SystemLanguage language) => $"secrets.{language}";

    /// <summary>A language that has none of its own gets the English ones.</summary>
    public List<LevelVariant> GetCachedLevelsList()
    {
        var language = LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();
        if (!m_cachedLevels.TryGetValue(language, out var levels)) m_cachedLevels[language] = levels = Read(language) ?? Read(SystemLanguage.English) ?? [];
        return levels;
    }

    /// <summary>The level with this id. For any other id one is chosen, if possible a new one, and stays the day's level.</summary>
    public EndlessLevelData? LoadLocalLevel(string bundleId)
    {
        var levels = GetCachedLevelsList();
        if (levels.Find(level => level.Id == bundleId) is { } known) return new() { LevelVariant = known };
        if (levels.FindAll(level => !saveLevelsController.IsLevelCompleted(level.Id)) is [_, ..] open) levels = open;
        if (levels.Count == 0) return null;

        var chosen = levels.Random();
        storageModel.Data.LocalLevelId = chosen.Id;
        storageModel.Save();
        return new() { LevelVariant = chosen };
    }

    static List<LevelVariant>? Read(SystemLanguage language)
    {
        try
        {
            return Resources.Load<string>(AssetOf(language)) is { } text ? LevelsJson.ReadBundle(VelkLiteProcessor.DecryptCompress(text)) : null;
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            Log.Error($"The secret levels in {language} can't be read: {e.Message}");
            return null;
        }
    }
}
