using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

public sealed class StreakTournamentEventFinishBehaviour(StreakTournamentProvider provider, StreakTournamentDataModel model) : BaseEventFinishBehaviour
{
    protected override bool IsEventCompleted(EventStorageData data) => provider.IsPlayerWins;

    protected override bool IsEventExpired(EventStorageData data) =>
        provider.IsPlayerLost || base.IsEventExpired(data) || provider.GetDurationToEnd() <= TimeSpan.Zero;

    /// <summary>The main panel shows the prize at once.</summary>
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 95);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, 85);

    /// <summary>Who has turned the crossing down and never set out isn't told that it is over.</summary>
    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (model.Data is { IsMatchingPanelShowed: false, WinStreakCount: 0 }) EventModule.FinishEvent(data.EventId, sendCompletedEvent: false);
        else base.FinishEventAsExpired(data);
    }
}
