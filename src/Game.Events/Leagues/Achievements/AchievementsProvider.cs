namespace Zarnock.Game.Events.Leagues;

/// <summary>Knows which achievements there are, and which are new to the player.</summary>
public sealed class AchievementsProvider(AchievementsDataModel model, AchievementsRemoteConfig config, AchievementsResourcesConfig resources)
{
    public bool HasNewAchievements => GetNewAchievementsCount() > 0;

    /// <summary>One without goals is none, and of two of a kind the first counts.</summary>
    IEnumerable<AchievementConfig> Configs => (config.AchievementsRemoteData?.AchievementConfigs ?? [])
        .Where(one => one is { AcvhievementGoals.Count: > 0 }).DistinctBy(one => one.AchievementType);

    public AchievementConfig[] GetAvailableAchievementConfigs() =>
        [.. Configs.Where(one => GetAchievementResourceParameters(one.AchievementType)?.Condition?.IsAchievementAvailable() != false)];

    public AchievementConfig? GetAchievementConfig(AchievementType type) => Configs.FirstOrDefault(one => one.AchievementType == type);

    public AchievementResourceParameters? GetAchievementResourceParameters(AchievementType type) =>
        Array.Find(resources.AchievementResourceParameters, parameters => parameters.AchievementType == type);

    public int GetAchievementLevel(AchievementConfig achievement, float progress) => achievement.AcvhievementGoals.TakeWhile(goal => goal <= progress).Count();

    /// <summary>What is asked after so many goals.</summary>
    public string GetDescription(AchievementType type, int level) =>
        GetAchievementConfig(type) is { } achievement ? GetAchievementResourceParameters(type)?.Description.GetDescription(achievement.GetGoal(level)) ?? "" : "";

    /// <summary>Several new goals of one achievement count once.</summary>
    public int GetNewAchievementsCount() =>
        model.Data.ShowedAchievementFinishers.Where(shown => !shown.IsAchievementHasViewed).DistinctBy(shown => shown.AchievementType).Count();
}
