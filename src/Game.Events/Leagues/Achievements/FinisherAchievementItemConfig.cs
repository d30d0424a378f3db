using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Names each goal of an achievement once, on the result of the level after which it is reached.</summary>
public sealed class FinisherAchievementItemConfig(AchievementType type) : FinisherAbstractItemConfig
{
    [Inject] readonly AchievementsProvider m_provider = null!;
    [Inject] readonly AchievementsDataModel m_model = null!;

    public override ITemplate<DefaultFinisherWidget> WidgetTemplate => Template.Of<AchievementFinisherTemplate>();

    /// <summary>Those that are reached, the latest last.</summary>
    public List<float> ReachedGoals => [.. m_provider.GetAchievementConfig(type)?.AcvhievementGoals.Take(Level) ?? []];

    int Level => m_model.GetProgressData(type).AchievementLevel;

    public override bool IsAvailable() =>
        Array.Exists(m_provider.GetAvailableAchievementConfigs(), config => config.AchievementType == type) && Level > 0 && !m_model.IsFinisherShowed(type, Level - 1);

    public override string GetDescription() => m_provider.GetDescription(type, Level - 1);

    public override void SetFinisherShowed()
    {
        m_model.TrySetFinisherData(type, Level - 1);
        m_model.Save();
    }
}
