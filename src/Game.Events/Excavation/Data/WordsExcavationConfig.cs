using System.Numerics;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

public static class WordsExcavationConstants
{
    public static class Ids
    {
        public const string EventName = "WordsExcavation", CounterId = "words_excavation_counter";
    }

    public static class Effects
    {
        public const string Broken = "words_excavation_broken", Damaged = "words_excavation_damge";
    }
}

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

    static T? Read<T>(string text, ref (string? Text, T? Value) known) where T : class
    {
        if (ReferenceEquals(text, known.Text)) return known.Value;
        known = (text, null);
        try
        {
            known.Value = JsonConvert.DeserializeObject<T>(text, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });
        }
        catch (JsonException e)
        {
            WordsExcavationLogger.Crash($"{typeof(T).Name} can't be read: {e.Message}");
        }
        return known.Value;
    }
}

/// <summary>How digging looks and feels. Times are seconds.</summary>
public sealed class WordsExcavationLocalData
{
    public WordsExcavationFieldViewData FieldViewData = new();
    public float FillWordAnimationDelay = 0.35f, FillCharactersAnimationDelay = 0.07f;
    public float ApplyStageRewardAnimationDelay = 0.2f, GiveGifyAfterCompleteDelay = 1.4f;

    public HapticPreset DestroyCellHapticPattern = HapticPreset.LightImpact, HitCellHapticPattern = HapticPreset.MediumImpact;
    public HapticPreset FillCellHapticPattern = HapticPreset.Success, ChangeStageHapticPattern = HapticPreset.Success;
    public HapticPreset OpenGiftHapticPattern = HapticPreset.Success, OpenFinishGiftHapticPattern = HapticPreset.HeavyImpact;
}

public sealed class WordsExcavationFieldViewData
{
    /// <summary>In degrees. Each block has one of them, so that they don't all look alike.</summary>
    public List<float> BlocksRotations = [];

    /// <summary>The words take them in turn.</summary>
    public List<Color> CharactersColors = [];

    public List<WordsExcavationFieldCellSizeData> CellSizeData = [];
}

/// <summary>The measures of grids whose longer side has so many blocks.</summary>
public sealed class WordsExcavationFieldCellSizeData
{
    public int FieldSize;
    public Vector2 CellSize;

    /// <summary>By so much the colour behind a letter is larger than its block, on each side.</summary>
    public float CellLetterBackOffset;

    public float FieldBackOffset, FontSize;
}
