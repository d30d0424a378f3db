/*
 * Counts the player's weekly points up on the result popup after a won level. The model's score
 * already holds the level's points, so the count starts at the score less those points and climbs
 * by one share with each completed fly step. Create marks the counters for the league's accent,
 * and InternalPrepare applies the look before the first number is shown.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;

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
        item.m_progressFlyItemsWidget.m_counterText.Color = Color.White;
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

    /// <summary>
    /// Integer division drops the remainder: 50 points over 8 items add 6 a step and reach 48.
    /// OnFlyEnded then sets the exact score.
    /// </summary>
    protected override void OnFlyStepCompleted() => ShowPoints(m_currentPoints + GetAddedCount() / m_progressFlyItemsWidget.ItemsCount);
    protected override void OnFlyEnded() => ShowPoints(Model.Player.Score);

    void ShowPoints(int points) => m_currentCounterText.SetText((m_currentPoints = points).ToShortString(cutZeros: true));
}
