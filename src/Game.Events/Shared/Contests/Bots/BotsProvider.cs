using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Shared;

/// <summary>Finds the settings of rivals, and tells how far one has come. What the settings lack is null.</summary>
public sealed class BotsProvider(BotsRemoteConfig config, UserSegmentationModel segmentation, TournamentBotsConfig names, GameTime time)
{
    /// <summary>Takes no memory: a running combo asks in each frame.</summary>
    public BotsData? GetBotsData(string tournamentName)
    {
        if (config.BotsData is null) return null;
        foreach (var data in config.BotsData)
            if (data?.TournamentName == tournamentName) return data;
        return null;
    }

    public BotsCategoryData? GetBotsCategoryData(BotsData? botsData, string categoryName) =>
        botsData?.BotsCategoriesData?.FirstOrDefault(category => category.CategoryName == categoryName);

    public BotsCategoryData? GetBotsCategoryData(string tournamentName, string categoryName) =>
        GetBotsCategoryData(GetBotsData(tournamentName), categoryName);

    public BotData? GetBotData(BotsCategoryData? categoryData, int botIndex) => categoryData?.BotsSettings.ElementAtOrDefault(botIndex);

    public BotData? GetBotData(string tournamentName, string categoryName, int botIndex) =>
        GetBotData(GetBotsCategoryData(tournamentName, categoryName), botIndex);

    /// <summary>How many levels the player is expected to win in a period: as many as on the same days of their best recent week.</summary>
    public int GetCompletedLevelsForTournament(BotsCategoryData? categoryData, DateTime startPeriod, DateTime finishPeriod)
    {
        if (categoryData is null) return 0;
        var days = Math.Max((finishPeriod - startPeriod).Days, 0);
        var best = days * categoryData.CompletedLevelsMin;
        for (var week = 1; week <= categoryData.AnalysisWeekCount; week++)
        {
            var daysAgo = TimeExtensions.GetDifferenceInDays(startPeriod, time.UtcNow) + 7 * week;
            best = Math.Max(best, Enumerable.Range(0, days).Sum(day => segmentation.GetLevelActivityData(daysAgo - day)?.CompletedLevels ?? 0));
        }
        return best;
    }

    public int GetCompletedLevelsForTournament(string tournamentName, string categoryName, DateTime startPeriod, DateTime finishPeriod) =>
        GetCompletedLevelsForTournament(GetBotsCategoryData(tournamentName, categoryName), startPeriod, finishPeriod);

    /// <summary>How much of a period has passed for the rivals, from 0 to 1. Its ends are by the player's clock.</summary>
    public float GetTimeProgress(DateTime startTime, DateTime finishTime) => RivalsClock.AwakeBetween(startTime, finishTime) is { Ticks: > 0 } all
        ? Math.Clamp((float)(RivalsClock.AwakeBetween(startTime, time.LocalNow) / all), 0, 1)
        : time.LocalNow < startTime ? 0 : 1;

    public int GetBotCompletedLevels(int completedLevels, DateTime startTime, DateTime finishTime, BotData? botData) =>
        GetBotCompletedLevels(completedLevels, GetTimeProgress(startTime, finishTime), botData);

    public int GetBotCompletedLevels(int completedLevels, float timeProgress, BotData? botData) =>
        botData is null ? 0 : GetBotCompletedLevels(completedLevels, timeProgress, botData.CurveCoefficient, botData.BoostCoefficient);

    public int GetBotCompletedLevels(int completedLevels, float timeProgress, float curveCoefficient, float boostCoefficient) =>
        (int)Math.Round(MathF.Abs(MathF.Pow(timeProgress, curveCoefficient)) * (completedLevels * boostCoefficient));

    public string GetRandomNickname() => new NamePool(names).Draw();
}
