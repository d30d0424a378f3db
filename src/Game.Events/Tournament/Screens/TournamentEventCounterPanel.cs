/*
 * Shows a running count of the points, which begins with the stored ones and moves by deltas.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The player's points, over the tournament's main panel.</summary>
public sealed class TournamentEventCounterPanel : BaseEventCounterPanel
{
    int m_points;

    [Inject] TournamentStorageModel Storage { get; set; } = null!;

    /// <summary>
    /// Never falls below 0: 3 and a delta of -5 give 0.
    /// </summary>
    public override void UpdateCounter(int delta) => m_counterText.SetText($"{m_points = Math.Max(m_points + delta, 0)}");

    protected override int GetInitialCount(EventStorageData data) => Storage.Data.PlayerPoints;
}
