using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

static class WordsExcavationLogger
{
    const string LogCategory = "[WordsExcavation]";

    public static void Crash(string message) => ProjectDebug.SendCrashlytics($"{LogCategory}: {message}");
}

/// <summary>The runs of all years and their stages are long, and most days have no use for them: they are read when they are asked for.</summary>
public sealed class WordsExcavationConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("words_excavation_interstitial_cooldown_data", typeof(CustomModeInterstitialCooldownData))]
    public CustomModeInterstitialCooldownData InterstitialCooldownData = new();

    public WordsExcavationLocalData LocalData = new();

    [RemoteStringFieldGrowthbook("words_excavation_remote_data")] internal string m_remoteData = "";
    [RemoteStringFieldGrowthbook("words_excavation_settings_remote_data")] internal string m_settingsRemoteData = "";

    (string? Text, WordsExcavationRemoteData? Value) m_runs;
    (string? Text, WordsExcavationSettingsRemoteData? Value) m_stages;

    public WordsExcavationRemoteData? RemoteData => Read(m_remoteData, ref m_runs);
    public WordsExcavationSettingsRemoteData? SettingsRemoteData => Read(m_settingsRemoteData, ref m_stages);

    /// <summary>A text that can't be read leaves what was known before.</summary>
    static T? Read<T>(string text, ref (string? Text, T? Value) known) where T : class
    {
        if (ReferenceEquals(text, known.Text)) return known.Value;
        known.Text = text;
        try
        {
            known.Value = JsonConvert.DeserializeObject<T>(text, RemoteField.JsonSettings);
        }
        catch (JsonException e)
        {
            WordsExcavationLogger.Crash($"{typeof(T).Name} can't be read: {e.Message}");
        }
        return known.Value;
    }
}
