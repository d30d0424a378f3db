using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The points that a won level brings in a tournament.</summary>
public sealed class TournamentResultPopupProgressItemWidget : ResultPopupProgressItemWidget
{
    /// <summary>How many pictures fly, each with its share of the points.</summary>
    const double Shares = 5;

    int m_currentPoints;

    [Inject] TournamentController TournamentController { get; set; } = null!;
    [Inject] TournamentProvider TournamentProvider { get; set; } = null!;

    public override bool CanShow() => TournamentController.IsTournamentActive();
    public override int GetAddedCount() => TournamentProvider.GetPointCountByWin();

    protected override void InternalPrepare() => ShowPoints(TournamentController.GetCurrentPlayerPoints() - GetAddedCount());
    protected override void OnFlyStepCompleted() => ShowPoints(m_currentPoints + (int)Math.Round(GetAddedCount() / Shares));

    /// <summary>The rounded shares need not add up.</summary>
    protected override void OnFlyEnded() => ShowPoints(TournamentController.GetCurrentPlayerPoints());

    void ShowPoints(int points) => m_currentCounterText.SetText($"{m_currentPoints = points}");
}
