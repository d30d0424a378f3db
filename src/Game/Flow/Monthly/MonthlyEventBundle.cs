using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Flow;

/// <summary>One month: a level for each day, and the picture that they uncover.</summary>
public sealed class MonthlyEventBundle
{
    /// <summary>"2026_05". The ids of the levels begin with it.</summary>
    [JsonProperty("id")] public string BundleId { get; set; } = "default_levels";
    [JsonProperty("month")] public MonthType Month { get; set; } = MonthType.June;
    [JsonProperty("year")] public int Year { get; set; } = 2023;
    [JsonProperty("names")] public List<TranslateVariant> BundleNames { get; set; } = [];
    [JsonProperty("short_names")] public List<TranslateVariant> ShortBundleNames { get; set; } = [];

    /// <summary>Stands below the whole picture. A backslash and an "n" begin a new line.</summary>
    [JsonProperty("descriptions")] public List<TranslateVariant> Descriptions { get; set; } = [];
    [JsonProperty("icon")] public string BundleIcon { get; set; } = "";

    /// <summary>The set of pictures that stand for the letters.</summary>
    [JsonProperty("cipher_id")] public string ChipherId { get; set; } = "default_cipher";

    /// <summary>From the first day on.</summary>
    [JsonProperty("levels_list")] public List<LevelData> Levels { get; set; } = [];

    /// <summary>"2026_5": the file from which it was read.</summary>
    [JsonIgnore] public string? BundleFileName { get; set; }

    [JsonIgnore] public DateTime FirstDay => new(Year, (int)Month, 1);

    /// <summary>The days of the first week that belong to the month before.</summary>
    [JsonIgnore] public int StartColumn => Terms.Week.IndexOf(FirstDay.DayOfWeek);

    /// <summary>Those of the calendar that the month touches: four to six.</summary>
    [JsonIgnore] public int Weeks => (StartColumn + DateTime.DaysInMonth(Year, (int)Month) + 6) / 7;

    /// <summary>The name under which the picture is loaded.</summary>
    public string GetBundleIcon() => $"{BundleIcon}-min";

    /// <summary>−1 for a level that is not of this month.</summary>
    public int IndexOf(string levelId) => Levels.FindIndex(level => level.GetLevelId() == levelId);

    public bool ContainsLanguage(SystemLanguage language) =>
        Levels is [var first, ..] && first.LevelVariant.TrueForAll(variant => variant.KeyboardLanguage == language);

    public bool IsBundleOnlyEnglish() => ContainsLanguage(SystemLanguage.English);

    /// <summary>Writes them into the log.</summary>
    public void GetLevelsId() => Log.Info(string.Concat(Levels.Select(level => $"{level.GetLevelId()},")));
}
