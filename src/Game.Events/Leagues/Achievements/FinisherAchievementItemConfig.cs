using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Names each goal of an achievement once, on the result of the level after which it is reached.</summary>
public sealed class FinisherAchievementItemConfig(AchievementType type) : FinisherAbstractItemConfig
{
    [Inject] readonly AchievementsProvider m_provider = null!;
    [Inject] readonly AchievementsDataModel m_model = null!;

    public override ITemplate<DefaultFinisherWidget> WidgetTemplate => Template.Of<AchievementFinisherTemplate>();

    /// <summary>Those that are reached, the latest last.</summary>
    public List<float> ReachedGoals => [.. m_provider.GetAchievementConfig(type)?.AcvhievementGoals.Take(Level) ?? []];

    int Level => m_model.GetOrCreateProgressData(type).AchievementLevel;

    public override bool IsAvailable() =>
        Array.Exists(m_provider.GetAvailableAchievementConfigs(), config => config.AchievementType == type) && Level > 0 && !m_model.IsFinisherShowed(type, Level - 1);

    public override string GetDescription() => m_provider.GetDescription(type, Level - 1);

    public override void SetFinisherShowed()
    {
        m_model.TrySetFinisherData(type, Level - 1);
        m_model.Save();
    }
}

/// <summary>Shows the goal that was reached before, and turns it into the new one.</summary>
public sealed class AchievementFinisherItemWidget : FinisherItemWidget
{
    [Wired] internal Glyphora m_goalText = null!;
    internal float m_changeProgressDelay = 0.7f;

    public override void UpdateWidget(FinisherAbstractItemConfig item)
    {
        base.UpdateWidget(item);
        if (item is not FinisherAchievementItemConfig { ReachedGoals: [.., var reached] goals }) return;
        m_goalText.SetText(AchievementWidget.Shorten(goals[Math.Max(goals.Count - 2, 0)]));
        new Sequence(this).AppendPause(m_changeProgressDelay)
            .Append(m_goalText.Node.ScaleTo(1.3f, 0.12f))
            .Append(() => m_goalText.SetText(AchievementWidget.Shorten(reached)))
            .Append(m_goalText.Node.ScaleTo(1, 0.2f));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

sealed class AchievementFinisherTemplate : DefaultFinisherTemplate
{
    protected override FinisherItemWidget CreateItem() => new AchievementFinisherItemWidget();

    protected override Node Build(DefaultFinisherWidget finisher)
    {
        var root = base.Build(finisher);
        var item = (AchievementFinisherItemWidget)finisher.m_itemWidget;
        item.m_descriptionText.Padding = new(0, 0, 100, 0);
        finisher.m_targetTransform.Add(Kit.Text("", 40, out item.m_goalText, FontWeight.ExtraBold, Kit.GoldEdge, UiRect.Box(110, 60, -26, anchor: Anchor.Right)).OneLine());
        return root;
    }
}
