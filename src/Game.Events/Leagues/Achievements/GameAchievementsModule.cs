using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Something was done that an achievement counts.</summary>
public sealed record AchievementProgressNeedUpdateSignal(AchievementType AchievementType, float ChangesValue);

public interface IAchievementsModule
{
    float GetAchievementProgress(AchievementType type);

    /// <summary>Begins to follow the achievements that have become available.</summary>
    void UpdateAchievementsTrackers();

    void SetAchievementProgress(AchievementType type, float progress);
}

/// <summary>Turns what the player does into the progress and the levels of achievements.</summary>
public sealed class GameAchievementsModule(AchievementsDataModel model, AchievementsProvider provider, SignalBus signals)
    : IAchievementsModule, IPreLoadInit, IDisposable
{
    readonly List<AchievementConfig> m_tracked = [];
    readonly CompositeDisposable m_subscriptions = [];

    public int Order => 0;

    public void PostLoadInit()
    {
        signals.Listen<AchievementProgressNeedUpdateSignal>(m_subscriptions, OnProgress);
        UpdateAchievementsTrackers();
    }

    public void Dispose() => m_subscriptions.Dispose();

    public float GetAchievementProgress(AchievementType type) => model.GetProgressData(type).Progress;

    public void SetAchievementProgress(AchievementType type, float progress)
    {
        model.GetOrCreateProgressData(type).Progress = progress;
        if (provider.GetAchievementConfig(type) is { } achievement) UpdateLevel(achievement);
        model.Save();
    }

    public void UpdateAchievementsTrackers()
    {
        m_tracked.AddRange([.. provider.GetAvailableAchievementConfigs().Except(m_tracked)]);

        // The goals may be others than when the game was saved.
        m_tracked.ForEach(UpdateLevel);
    }

    void OnProgress(AchievementProgressNeedUpdateSignal signal)
    {
        var type = signal.AchievementType;
        if (!m_tracked.Exists(achievement => achievement.AchievementType == type)) return;

        // Of leagues the one that is reached is told; all else adds up.
        SetAchievementProgress(type, signal.ChangesValue + (type == AchievementType.WeeklyTournamentLeagueUp ? 0 : GetAchievementProgress(type)));
    }

    void UpdateLevel(AchievementConfig achievement)
    {
        var record = model.GetOrCreateProgressData(achievement.AchievementType);
        record.AchievementLevel = provider.GetAchievementLevel(achievement, record.Progress);
    }
}
