using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Fields the rivals of the week and lets them win levels, each worth what the player's last ones were. Callers save.</summary>
public sealed class WeeklyTournamentBotsController(TournamentBotsConfig names, BotsProvider bots, WeeklyTournamentModel model, WeeklyTournamentProvider provider)
{
    /// <summary>In percent of the usual one. Levels are not of one length, and five in a row make up for each other.</summary>
    static readonly int[] s_lengths = [90, 110, 80, 100, 120];

    readonly NamePool m_names = new(names);

    WeeklyTournamentStorageData Stored => model.Data;

    /// <summary>Unless the week has its rivals.</summary>
    public void CreateBots()
    {
        Stored.BotsSettings ??= bots.GetBotsCategoryData(WeeklyTournamentProvider.TournamentName, provider.GetCurrentLeagueData().BotsCategoryName);
        if (Stored.BotsProgressData.Count > 0 || Stored.BotsSettings is not { } category) return;

        foreach (var name in GetRandomNicknames(category.BotsSettings.Length)) model.CreateBotData(name);
        Stored.CompletedLevelsForSegmentation = bots.GetCompletedLevelsForTournament(category, provider.CurrentWeekStart, provider.CurrentWeekStart.AddDays(7));
    }

    public IEnumerable<string> GetRandomNicknames(int count) => m_names.Draw(count, except: model.PlayerName);

    public void UpdateBotsProgress() => UpdateBotsProgress(provider.GetTournamentStartDate(), provider.GetTournamentFinishDate());

    /// <summary>Nobody ever loses a level again.</summary>
    public void UpdateBotsProgress(DateTime startDate, DateTime finishDate)
    {
        CreateBots();
        var worth = provider.GetScorePerLetter() * provider.GetUserAverageCompletedCharacters();
        foreach (var (index, bot) in Stored.BotsProgressData.Index())
        {
            var levels = bots.GetBotCompletedLevels(Stored.CompletedLevelsForSegmentation, startDate, finishDate, bots.GetBotData(Stored.BotsSettings, index));
            for (; bot.CompletedLevels < levels; bot.CompletedLevels++) bot.Score += worth * s_lengths[(index + bot.CompletedLevels) % s_lengths.Length] / 100;
        }
    }
}
