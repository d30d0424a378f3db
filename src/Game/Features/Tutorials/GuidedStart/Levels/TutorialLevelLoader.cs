using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Tutorials;

public interface ITutorialLevelLoader
{
    /// <summary>Null when this source has none.</summary>
    Task<LevelVariant?> LoadCurrentTutorialLevel();
}

/// <summary>Has all levels of the guided start as one list for each language. A list that can't be read is none.</summary>
public abstract class TutorialLevelLoader(GameplayTutorialProvider provider) : ITutorialLevelLoader
{
    protected GameplayTutorialProvider Provider => provider;

    public async Task<LevelVariant?> LoadCurrentTutorialLevel()
    {
        try
        {
            if (await LoadLevels() is not { Length: > 0 } text) return null;
            var levels = LevelsJson.ReadLessons(text);
            return levels.ElementAtOrDefault(Math.Min(provider.Position, levels.Count - 1));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or FormatException or ArgumentException or JsonException)
        {
            Log.Write(new(LogSeverity.Error, $"The levels of the guided start can't be read: {e.Message}", e));
            return null;
        }
    }

    /// <summary>The list in the player's language, as JSON.</summary>
    protected abstract Task<string?> LoadLevels();
}

/// <summary>The lists that came with the program.</summary>
public sealed class LocalTutorialLevelLoader(GameplayTutorialProvider provider) : TutorialLevelLoader(provider)
{
    protected override Task<string?> LoadLevels() => Task.FromResult(
        Provider.GetLocalLevelDataForCurrentLanguage() is { } shipped && Resources.Load<string>(shipped.LevelsAsset) is { } text
            ? VelkLiteProcessor.DecryptCompress(text)
            : null);
}
