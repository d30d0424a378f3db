/*
 * Adds the icon of the place's prize to a leaderboard row, from the reward visuals of
 * TournamentProvider.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Shows the prize of its place, if that has one.</summary>
public sealed class TournamentLeaderboardItemWidget : LeaderboardItemWidget
{
    [Wired] internal Image m_rewardIconImage = null!;

    [Inject] TournamentProvider Provider { get; set; } = null!;

    public override void Show(LeaderboardEntry entry, int place)
    {
        base.Show(entry, place);
        // Set both ways, so a row shown again at another place gains or loses its icon. Without a
        // prize the old sprite stays, but hidden.
        m_rewardIconImage.Node.ActiveSelf = Provider.TryGetRewardVisualData(place, out var visual);
        if (visual is not null) m_rewardIconImage.Sprite = Resources.Load<Sprite>(visual.RewardIcon);
    }
}
