/*
 * Turns the stored state of the weekly leagues, the cached settings and the player's clock into
 * answers for the processor, the factory and the panels. The running week is not stored as such:
 * it is the Monday before the last active timestamp, and the week is over once the clock's own
 * Monday is later. League indexes from the store are met with clamps or fallbacks, since the
 * settings may hold fewer leagues or themes than the index reaches. The popup methods pack the
 * same answers into data for the popup stack.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

/// <summary>What a place means at the end of the week.</summary>
public enum LeagueDirection
{
    /// <summary>
    /// The sign follows the place number, not the league index: up is -1 here, while LeagueChange
    /// in a result is positive for up. Do not cast one into the other.
    /// </summary>
    Up = -1,
    Stay = 0,
    Down = 1,
}

/// <summary>Answers what there is to ask about the leagues, by the settings of the running week. League 0 is the lowest.</summary>
public sealed class WeeklyTournamentProvider(
    WeeklyTournamentModel model, WeeklyTournamentCacheSettingsController settings, BotsProvider bots, LevelConfigController levels,
    GameplayProvider gameplay, ICompletedLevelsCountProvider completedLevels, GameTime time)
{
    /// <summary>As the settings of rivals know it.</summary>
    public const string TournamentName = "Weekly Tournament";

    /// <summary>It is switched on, and has leagues and rivals.</summary>
    public bool IsTournamentActive => Settings is { IsEnabled: true, LeaguesData.Length: > 0 } && bots.GetBotsData(TournamentName) is not null;

    /// <summary>The player has come far enough, or once had.</summary>
    public bool IsTournamentAvailable => IsTournamentHasShown || LevelsLeftToUnlock == 0;

    public bool IsTournamentHasShown => Stored.IsTournamentHasShown;
    public int CompletedLevelsToUnlock => Settings.CompletedLevelsToUnlock;
    /// <summary>
    /// With 5 levels to unlock and 3 completed this is 2; with 8 completed it stays at 0 instead of
    /// going negative, which IsTournamentAvailable relies on when it compares with 0.
    /// </summary>
    public int LevelsLeftToUnlock => Math.Max(CompletedLevelsToUnlock - completedLevels.GetCompletedLevelsCount(), 0);
    public bool CurrentLeagueIsFirst => Stored.CurrentLeagueIndex == 0;
    /// <summary>
    /// An index beyond the end also counts as the last league, and so does any stored index from 0
    /// up when there are no leagues at all.
    /// </summary>
    public bool CurrentLeagueIsLast => Stored.CurrentLeagueIndex >= GetLeaguesData().Length - 1;
    public bool IsUserInDownLeague => GetLeagueDirection(model.Player.Place) == LeagueDirection.Down;

    /// <summary>Monday of the week in which the player's clock stands.</summary>
    public DateTime CurrentWeekStart => GetWeekStart(time.LocalNow);

    /// <summary>Who flies west on a Monday is back in Sunday, and still in the new week.</summary>
    public bool IsWeekOver => CurrentWeekStart > GetTournamentStartDate();

    WeeklyTournamentStorageData Stored => model.Data;
    WeeklyTournamentRemoteData Settings => GetCachedSettings().RemoteData;
    /// <summary>
    /// Loaded at the first use and then kept. The asset is looked up by the name of the class, so
    /// renaming one means renaming the other.
    /// </summary>
    WeeklyTournamentResourcesConfig Looks => field ??= Resources.Load<WeeklyTournamentResourcesConfig>(nameof(WeeklyTournamentResourcesConfig))!;

    public WeeklyTournamentCachedSettingsData GetCachedSettings() => settings.GetCachedSettings();
    public void UpdateCachedSettings() => settings.UpdateCachedSettings();
    public int GetScorePerLetter() => Settings.ScorePerLetter;
    public int GetScoreForLevel(BaseLevelData levelData) => model.GetScore(levelData.GetLevelId());
    public WeeklyTournamentLeagueData[] GetLeaguesData() => Settings.LeaguesData ?? [];
    /// <summary>
    /// Falls back to the nearest league below when the settings have shrunk: with 5 leagues, index
    /// 2 gives the third and index 6 gives the fifth. Without leagues it is an empty one, never
    /// null.
    /// </summary>
    public WeeklyTournamentLeagueData GetCurrentLeagueData() => GetLeaguesData().Take(Stored.CurrentLeagueIndex + 1).LastOrDefault() ?? new();
    /// <summary>
    /// The rivals and the player.
    /// </summary>
    public int GetParticipantCount() => Stored.BotsProgressData.Count + 1;

    /// <summary>
    /// Moving the last active timestamp into a later week is what moves the tournament there; a
    /// change within the same week leaves this date as it was.
    /// </summary>
    public DateTime GetTournamentStartDate() => GetWeekStart(TimeExtensions.GetDateTimeFromTimestamp(Stored.LastActiveDateTimestamp));
    /// <summary>
    /// Midnight of the next Monday, so the whole Sunday still belongs to the week.
    /// </summary>
    public DateTime GetTournamentFinishDate() => GetTournamentStartDate().AddDays(7);
    public TimeSpan GetTimeToFinish() => time.UntilLocal(GetTournamentFinishDate()) is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>A place that lies in both zones counts as the better.</summary>
    public LeagueDirection GetLeagueDirection(int place)
    {
        var league = GetCurrentLeagueData();
        // Place 1 is the best. With 3 as the place for up and 8 for down, places 1 to 3 rise, 4 to
        // 7 stay, and 8 and worse fall. The top league turns a rise into a stay and the lowest a
        // fall, so a lone league moves nobody.
        if (place <= league.PlaceToLeagueUp) return CurrentLeagueIsLast ? LeagueDirection.Stay : LeagueDirection.Up;
        return !CurrentLeagueIsFirst && place >= league.PlaceToLeagueDown ? LeagueDirection.Down : LeagueDirection.Stay;
    }

    /// <summary>How many letters the player solves in a level; rivals solve as many.</summary>
    public int GetUserAverageCompletedCharacters()
    {
        // A whole number with the remainder dropped: 30, 35 and 36 letters give 101 / 3 = 33.
        if (Stored.UserCompletedCharacters is { Count: > 0 } counts) return counts.Sum() / counts.Count;
        // Without won levels to go by, the next endless level serves as the measure, and the
        // remote reference value only when there is no such level.
        if (levels.GetCurrentLevelData(ELevelMode.Endless) is not { } next) return GetCachedSettings().DecryptedCharactersRefValue;
        // Parsing comes before the count of hidden letters; keep this order.
        next.ParseLevel();
        return gameplay.GetEncryptedCharactersCount(next);
    }

    /// <param name="leagueIndex">The player's, if none is given. Leagues beyond the last theme share it.</param>
    public WeeklyTournamentLeagueThemeConfig GetThemeConfig(int? leagueIndex = null) =>
        Looks.ThemeConfigs[Math.Clamp(leagueIndex ?? Stored.CurrentLeagueIndex, 0, Looks.ThemeConfigs.Length - 1)];

    /// <summary>
    /// Null when the theme has no visual of that id, so callers must be ready for it.
    /// </summary>
    public WeeklyTournamentGraphicConfig? GetGraphicsConfig(string visualId, int? leagueIndex = null) =>
        Array.Find(GetThemeConfig(leagueIndex).VisualConfigs, visual => visual.VisualId == visualId);

    public string GetLeagueName(int? leagueIndex = null) => Terms.Translate(GetThemeConfig(leagueIndex).LeagueLocalizationKey);

    /// <summary>With the word "League", wherever the language has it.</summary>
    public string GetLeagueTitle() => Terms.Translate("weekly.league_title", GetLeagueName(), Terms.Translate("League"));

    public string GetTitleKey(int leagueIncreaseValue) =>
        leagueIncreaseValue switch { > 0 => "weekly_new_league", < 0 => "weekly_league_down", _ => "weekly_same_league" };

    public PopupStackData CreateStartPopupData(bool ignoreLimits) => Popup<WeeklyTournamentStartPanel>(90, ignoreLimits);
    public PopupStackData CreateLeaderboardPanelPopupData(bool ignoreLimits) => Popup<WeeklyTournamentPanel>(50, ignoreLimits);

    /// <summary>
    /// Goes past every limit that the helper knows and needs no room either, which the helper does
    /// not set and is therefore added afterwards.
    /// </summary>
    public PopupStackData CreateChangeLeaguePopupData(WeeklyTournamentResult result)
    {
        var popup = Popup<WeeklyTournamentChangeLeaguePanel>(90, ignoreLimits: true, Describe(result));
        popup.NeedsNoRoom = true;
        return popup;
    }

    /// <summary>In the language of now.</summary>
    public WeeklyTournamentChangeLeaguePanelData Describe(WeeklyTournamentResult result) => new()
    {
        UserPlace = result.Place,
        LeagueIncreaseValue = result.LeagueChange,
        LeagueName = GetLeagueName(),
        WasAway = result.MissedWeeks > 0,
        EarnedLeagueName = GetLeagueName(result.EarnedLeague),
        TitleFormat = result.MissedWeeks == 0 ? Terms.GetFormat(GetTitleKey(result.LeagueChange), result.Place) : GetTitleAfterAbsence(result),
    };

    string GetTitleAfterAbsence(WeeklyTournamentResult result)
    {
        // Measured from the league in which the played week began, not taken from LeagueChange, so
        // the weeks missed since then do not blur how that week ended.
        var change = result.EarnedLeague - Stored.PreviewLeagueIndex;
        var ending = Terms.GetFormat(change > 0 ? "weekly.away_up" : change < 0 ? "weekly.away_down" : "weekly.away_same", result.Place);
        // From league 2 to an earned 3, with the player now in 1, the title tells of a rise and
        // then adds what the absence has cost. If the current league is not below the earned one,
        // the addition is left out.
        return Stored.CurrentLeagueIndex < result.EarnedLeague ? $"{ending} {Terms.GetFormat("weekly.away_cost")}" : ending;
    }

    /// <summary>
    /// Sunday is 0 in DayOfWeek, so it gives (0 - 1 + 7) % 7 = 6 days back, Monday 0 and Wednesday
    /// 2. Without the 7 a Sunday would jump ahead to the next Monday.
    /// </summary>
    static DateTime GetWeekStart(DateTime date) => date.Date.AddDays(-((date.DayOfWeek - DayOfWeek.Monday + 7) % 7));

    static PopupStackData Popup<T>(int priority, bool ignoreLimits, UIPanelData? data = null) where T : AbstractUiPanel => new()
    {
        PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<T>(),
        PanelData = data,
        Priority = priority,
        IgnorePriority = ignoreLimits,
        IgnoreSizeLimit = ignoreLimits,
        IgnoreCooldown = ignoreLimits,
    };
}
