using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The points that a won level brings in the leagues.</summary>
public sealed class WeeklyTournamentResultProgressWidget : ResultPopupProgressItemWidget
{
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;

    int m_currentPoints;

    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;
    [Inject] WeeklyTournamentModel Model { get; set; } = null!;

    public static WeeklyTournamentResultProgressWidget Create()
    {
        var item = ContestKit.ResultItem<WeeklyTournamentResultProgressWidget>("reward-medal", isLeft: true);
        item.m_currentCounterText.Node.InLeague(WeeklyTournamentResourcesConfig.Accent);
        item.m_progressFlyItemsWidget.m_counterScaleRoot.InLeague(WeeklyTournamentResourcesConfig.Accent);
        item.Node.Themed(out item.m_themeApplier);
        return item;
    }

    public override bool CanShow() => Provider.IsTournamentHasShown && Provider.IsTournamentActive;

    public override int GetAddedCount() => Model.LastLevelScore;

    protected override void InternalPrepare()
    {
        m_themeApplier.Apply();
        ShowPoints(Model.Player.Score - GetAddedCount());
    }

    protected override void OnFlyStepCompleted() => ShowPoints(m_currentPoints + GetAddedCount() / m_progressFlyItemsWidget.ItemsCount);
    protected override void OnFlyEnded() => ShowPoints(Model.Player.Score);

    void ShowPoints(int points) => m_currentCounterText.SetText((m_currentPoints = points).ToShortString(cutZeros: true));
}

/// <summary>The won level has brought a better place in the league.</summary>
public sealed class FinisherWeeklyTournamentNewPlaceItemConfig : FinisherAbstractItemConfig
{
    [Inject] readonly WeeklyTournamentProvider m_provider = null!;
    [Inject] readonly WeeklyTournamentModel m_model = null!;

    public override ITemplate<DefaultFinisherWidget> WidgetTemplate => Template.Of<WeeklyTournamentFinisherTemplate>();

    public override bool IsAvailable() => m_model.Player.Place < m_model.UserPlaceBeforeLevelComplete
        && m_provider.IsTournamentActive && m_provider.IsTournamentAvailable && base.IsAvailable();

    public override string GetDescription() => DescribePlace(m_model.UserPlaceBeforeLevelComplete);
    public string DescribePlace(int place) => Describe(place);
}

/// <summary>Counts down from the old place to the new one, which takes the colour of the league.</summary>
public sealed class WeeklyTournamentFinisherItemWidget : FinisherItemWidget
{
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;
    [Wired] internal Graphic m_iconGround = null!;
    internal float m_animationDelay = 0.5f, m_animationDuration = 0.7f;

    [Inject] WeeklyTournamentModel Model { get; set; } = null!;

    public override void UpdateWidget(FinisherAbstractItemConfig item)
    {
        base.UpdateWidget(item);
        m_themeApplier.Apply();
        if (item is not FinisherWeeklyTournamentNewPlaceItemConfig places) return;
        new Sequence(this).AppendPause(m_animationDelay)
            .Append(Tween.FromTo<float>(Model.UserPlaceBeforeLevelComplete, Model.Player.Place, m_animationDuration, place => m_descriptionText.SetText(places.DescribePlace((int)place))))
            .Append(() => m_descriptionText.Color = m_iconGround.Color);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

sealed class WeeklyTournamentFinisherTemplate : DefaultFinisherTemplate
{
    protected override FinisherItemWidget CreateItem() => new WeeklyTournamentFinisherItemWidget();

    protected override Node Build(DefaultFinisherWidget finisher)
    {
        var root = base.Build(finisher);
        var item = (WeeklyTournamentFinisherItemWidget)finisher.m_itemWidget;
        item.m_iconGround = item.m_iconImage.Node.Parent!.GetComponent<Graphic>()!;
        item.m_iconGround.Node.InLeague(WeeklyTournamentResourcesConfig.Accent);
        finisher.m_shineImage.Node.InLeague(WeeklyTournamentResourcesConfig.Accent);
        return root.Themed(out item.m_themeApplier);
    }
}
