/*
 * Turns a run into its stages: the run's settings id picks a set, the language of the player's
 * levels picks the packed text in it, and that is decompressed and read as JSON. A step that fails
 * ends the chain with null. What was unpacked is kept by language for one run at a time, so later
 * calls for the same run and language neither decompress nor parse again.
 */
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Finds and unpacks the stages of a run in the player's language. What is missing is reported, and answered with null.</summary>
public sealed class WordsExcavationSettingsRemoteDataProvider(
    WordsExcavationConfig config, WordsExcavationRemoteDataProvider remoteData, WordsExcavationDataModel model, LocalizationStorageModel localization)
{
    /// <summary>
    /// Belongs to the run in m_currentEventId. The key is the language alone, so stages of two runs
    /// must not be in here together.
    /// </summary>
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
        // Has to come before the lookup: two runs can share a language, and the key can't tell
        // them apart.
        if (run.EventId != m_currentEventId) m_stagesByLanguage.Clear();
        m_currentEventId = run.EventId;
        if (m_stagesByLanguage.TryGetValue(Language, out var known)) return known;
        // A failure is not kept: the next call searches, and reports, again.
        if (GetSettings(run.SettingsId) is not { } set || GetExcavationData(set) is not { } packed) return null;
        return Unpack(packed, $"Event id {run.EventId}, language {Language}, settings id {run.SettingsId}") is { } stages ? m_stagesByLanguage[Language] = stages : null;
    }

    /// <summary>
    /// The index counts from 0, so with 5 stages an index of 5 gives a report and null instead of
    /// an exception. While no run is on, the answer is null before the index is looked at.
    /// </summary>
    public WordsExcavationFieldData? GetCurrentStageFieldData() => GetStagesData() is { } stages
        ? OrReport(stages.StagesData.ElementAtOrDefault(model.CurrentStageIndex), $"Can't find field data in remote config for stage index '{model.CurrentStageIndex}'")
        : null;

    static WordsExcavationStagesData? Unpack(WordsExcavationData packed, string which)
    {
        try
        {
            var json = packed.CompressedSettings.DecompressFromBase64();
            if (!string.IsNullOrWhiteSpace(json))
                return OrReport(JsonConvert.DeserializeObject<WordsExcavationStagesData>(json, RemoteField.JsonSettings), $"Error while parsing decompressed json. {which}");
            // Reached by a text that unpacks to nothing or to blanks. JSON that parses to null is
            // reported by the return above, with a message of its own.
            WordsExcavationLogger.Crash($"Words excavation config empty after decompress. {which}");
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or JsonException)
        {
            // Bad Base64, bad packed data and bad JSON end here alike. Other exceptions go on to
            // the caller.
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
