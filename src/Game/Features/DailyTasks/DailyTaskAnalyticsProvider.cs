/*
 * Turns what happens with the daily tasks into custom analytics events, one for each call, and
 * keeps no state. Names and keys go out as the literal strings written here, so changing one
 * changes what is reported. Where a tier is given, it travels as "part".
 */
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskAnalyticsProvider(IAnalytics analytics)
{
    public void SendDailyTaskAvailableEvent(BaseDailyTaskBehavior task, int tier) =>
        analytics.CustomEvent("game_daily_challenge_available", new() { ["daily_quest_id"] = task.GetAnalyticsId(), ["part"] = tier });

    /// <summary>
    /// Needs at least three tasks, or the indexer throws; those after the third are not reported.
    /// Their order in the list decides which status key each one fills, so callers should keep it
    /// steady, while the updated task is named by its own id.
    /// </summary>
    public void SendDailyChallengeStatusEvent(BaseDailyTaskBehavior updated, IReadOnlyList<BaseDailyTaskBehavior> tasks, int tier) =>
        analytics.CustomEvent("game_daily_challenge_status", new()
        {
            ["daily_quest_id"] = updated.GetAnalyticsId(),
            ["daily_quest_1_status"] = tasks[0].GetProgressPercent(),
            ["daily_quest_2_status"] = tasks[1].GetProgressPercent(),
            ["daily_quest_3_status"] = tasks[2].GetProgressPercent(),
            ["part"] = tier,
        });

    public void SendDailyChallengeLevelCompleted(int number, BaseDailyTaskBehavior task, int tier, int iq) =>
        analytics.CustomEvent("game_daily_challenge_level_completed",
            new() { ["daily_quest_number"] = number, ["daily_quest_id"] = task.GetAnalyticsId(), ["part"] = tier, ["iq_value"] = iq });

    public void SendDailyCompletedEvent(int iq, int tier) => analytics.CustomEvent("game_daily_challenge_completed", new() { ["iq_value"] = iq, ["part"] = tier });

    public void SendDailyChallengeSecretLevelAvailable() => analytics.CustomEvent("game_dch_secret_level_available");

    public void SendSummaryClickEvent(string placement) => analytics.CustomEvent("game_daily_summary_click", new() { ["placement"] = placement });
}
