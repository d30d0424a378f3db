using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Finds what a run costs and gives.</summary>
public sealed class WordsExcavationRemoteDataProvider(WordsExcavationConfig config, WordsExcavationLifetimeController lifetime, ICompletedLevelsCountProvider levels)
{
    public bool IsEventEnabled => config.RemoteData?.IsEventEnabled == true;

    /// <summary>It is switched on, and the player has come far enough for it.</summary>
    public bool IsUnlocked => IsEventEnabled && levels.GetCompletedLevelsCount() >= config.RemoteData!.CompletedLevesCountToUnlock;

    public IReadOnlyList<WordsExcavationEventData> EventsSettings => config.RemoteData?.EventsSettings ?? [];

    public WordsExcavationEventData? GetEventData(string eventId)
    {
        // The offer's timer asks each second, also in a level: this takes no memory.
        var runs = EventsSettings;
        for (var i = 0; i < runs.Count; i++)
            if (runs[i].EventId == eventId) return runs[i];
        return null;
    }

    /// <summary>Null while none runs.</summary>
    public WordsExcavationEventData? GetCurrentEventData()
    {
        if (lifetime.EventId == "" || !IsEventEnabled) return null;
        var data = GetEventData(lifetime.EventId);
        if (data is null) WordsExcavationLogger.Crash($"Current event data is null, reason: remote config is not contains event with id: {lifetime.EventId}");
        return data;
    }
}

/// <summary>Finds and unpacks the stages of a run in the player's language. What is missing is reported, and answered with null.</summary>
public sealed class WordsExcavationSettingsRemoteDataProvider(
    WordsExcavationConfig config, WordsExcavationRemoteDataProvider remoteData, WordsExcavationDataModel model, LocalizationStorageModel localization)
{
    readonly Dictionary<string, WordsExcavationStagesData> m_stagesByLanguage = [];
    string m_currentEventId = "";

    public string Language => localization.LevelsLanguage;

    public WordsExcavationSettings? GetSettings(string settingsId) => OrReport(
        config.SettingsRemoteData?.Settings.Find(set => set.SettingsId == settingsId), $"Can't find words excavation settings in remote config with id {settingsId}");

    public WordsExcavationData? GetExcavationData(WordsExcavationSettings set) =>
        OrReport(set.Settings.Find(data => data.Language == Language), $"Can't find config for '{Language}' language");

    public WordsExcavationStagesData? GetStagesData() => remoteData.GetCurrentEventData() is { } run ? GetStagesData(run) : null;

    public WordsExcavationStagesData? GetStagesData(WordsExcavationEventData run)
    {
        if (run.EventId != m_currentEventId) m_stagesByLanguage.Clear();
        m_currentEventId = run.EventId;
        if (m_stagesByLanguage.TryGetValue(Language, out var known)) return known;
        if (GetSettings(run.SettingsId) is not { } set || GetExcavationData(set) is not { } packed) return null;
        return Unpack(packed, $"Event id {run.EventId}, language {Language}, settings id {run.SettingsId}") is { } stages ? m_stagesByLanguage[Language] = stages : null;
    }

    public WordsExcavationFieldData? GetCurrentStageFieldData() => GetStagesData() is { } stages
        ? OrReport(stages.StagesData.ElementAtOrDefault(model.CurrentStageIndex), $"Can't find field data in remote config for stage index '{model.CurrentStageIndex}'")
        : null;

    static WordsExcavationStagesData? Unpack(WordsExcavationData packed, string which)
    {
        try
        {
            var json = packed.CompressedSettings.DecompressFromBase64();
            if (!string.IsNullOrWhiteSpace(json))
                return OrReport(JsonConvert.DeserializeObject<WordsExcavationStagesData>(json), $"Error while parsing decompressed json. {which}");
            WordsExcavationLogger.Crash($"Words excavation config empty after decompress. {which}");
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            WordsExcavationLogger.Crash($"Error while decompress words excavation settings. {which}");
        }
        return null;
    }

    static T? OrReport<T>(T? found, string message) where T : class
    {
        if (found is null) WordsExcavationLogger.Crash(message);
        return found;
    }
}

public sealed class WordsExcavationLocalDataProvider(WordsExcavationConfig config)
{
    /// <summary>Its own: how stones look must not change what the game draws by lot.</summary>
    readonly RandomSource m_random = new(seed: 1);

    public WordsExcavationLocalData Data => config.LocalData;

    WordsExcavationFieldViewData Field => Data.FieldViewData;

    public float GetRandomBlockRotation() => Field.BlocksRotations[m_random.Range(0, Field.BlocksRotations.Count)];

    public Color GetWordColor(int wordIndex) => Field.CharactersColors[wordIndex % Field.CharactersColors.Count];

    public WordsExcavationFieldCellSizeData GetCellSizeData(int width, int height)
    {
        var size = Math.Max(width, height);
        if (Field.CellSizeData.Find(data => data.FieldSize == size) is { } found) return found;
        WordsExcavationLogger.Crash($"Can't find cell size data for field size: {size}");
        return Field.CellSizeData[^1];
    }
}

public sealed class WordsExcavationInterstitialCooldownProvider(WordsExcavationConfig config) : IInterstitialCooldownProvider
{
    public IReadOnlyList<InterstitialAdCooldownData> GetCooldowns() => config.InterstitialCooldownData.InterstitialAdCooldownDataList;

    public IReadOnlyList<InLevelInterstitialAdCooldownData> GetInLevelCooldowns() => config.InterstitialCooldownData.InLevelInterstitialAdCooldownDataList;
}
