using Zarnock.Game.Analytics;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.PictureClues;

public static class PictureCluesConstants
{
    public const string StartLevelEvent = "game_start_picture_level";

    /// <summary>Where the player's record and the reports keep the mode.</summary>
    public const string BundleId = "picture_clues_bundle";
}

/// <summary>Reports what the mode has to tell beyond the events of every level.</summary>
public sealed class PictureCluesAnalytics(IAnalytics analytics, ILevelModeInfoProvider levelModeInfoProvider, List<IAnalyticsEventParametersProvider> parametersProviders)
{
    public void SendStartLevelEvent(BaseLevelData levelData)
    {
        var info = levelModeInfoProvider.GetLevelModeInfo(ELevelMode.PictureClues);
        var parameters = new Dictionary<string, object?>
        {
            ["level_theme"] = info.GetThemeName(),
            ["level_theme_number"] = info.GetCurrentThemeNumber(),
            ["level_theme_serial_number"] = info.GetLevelThemeSerialNumber(),
            ["all_attempts_count"] = info.GetAttemptsAndRevivesCount(),
            ["number_of_rezezad"] = PictureCluesWordDataProvider.GetPhrase(levelData).Count(letter => letter != ' '),
            ["repeatable_values"] = 0,
            ["number_of_open_rezezad"] = 0,
            ["number_of_hidden_rezezad"] = 0,
        };
        foreach (var (name, value) in parametersProviders.SelectMany(provider => provider.GetEventParameters(EAnalyticsEvent.PictureStartLevel, levelData) ?? []))
            parameters[name] = value;
        analytics.CustomEvent(PictureCluesConstants.StartLevelEvent, parameters);
    }

    public void SendTutorialStepAnalytics(string eventName, int stepNumber, string stepName) =>
        analytics.CustomEvent(eventName, new() { ["step_number"] = stepNumber, ["step_name"] = stepName, ["type"] = "PictureClues" });
}
