/*
 * Draws a card with three counters: the wins in a row, the players still in, and the prize. Create
 * builds the card and adds the component to it; the counters have no text until Show fills them
 * from the model and the provider. ShowWins and ShowPlayers change only the text, so a panel can
 * show other numbers for a while, such as those before a win. Show overwrites them, so it has to
 * be called first.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Streak;

/// <summary>The wins in a row, who is still in, and what they will share.</summary>
public sealed class StreakTournamentStatsWidget : UiComponent
{
    [Wired] internal Glyphora m_levelsCounterText = null!, m_playersCounterText = null!, m_rewardCounterText = null!;
    [Wired] internal Image m_rewardImage = null!;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    public static Node Create(UiRect rect, Color ground, out StreakTournamentStatsWidget stats)
    {
        stats = new();
        var prize = Column(2, "streak.prize", out stats.m_rewardCounterText);
        // Keeps the number clear of the picture beside it, which is 64 wide.
        stats.m_rewardCounterText.Padding = new(64, 0, 0, 0);
        prize.Add(ContestKit.Picture("", UiRect.Box(64, 64, -52, 22), out stats.m_rewardImage));
        var card = Kit.Box(rect, ground, 40, Column(0, "streak.wins", out stats.m_levelsCounterText), Column(1, "streak.still_in", out stats.m_playersCounterText), prize);
        card.Add(stats);
        return card;

        // The anchors give each column a third of the card, whatever its width: index 1 reaches
        // from 1/3 to 2/3.
        static Node Column(int index, string name, out Glyphora count) =>
            new("Count", rect: new UiRect { AnchorMin = new(index / 3f, 0), AnchorMax = new((index + 1) / 3f, 1), SizeDelta = default })
            {
                Kit.Text("", 50, out count, FontWeight.ExtraBold, rect: UiRect.Row(70, 22, 0.5f)).OneLine(),
                Kit.Text(name, 30, color: Kit.SoftInk, rect: UiRect.Row(44, -36, 0.5f, 8, 8)).OneLine(),
            };
    }

    public void Show()
    {
        var pot = Provider.GetRewardData().RewardData;
        m_rewardImage.Sprite = Resources.Load<Sprite>(RewardModuleConfig.IconOf(pot.RewardType));
        m_rewardCounterText.SetText($"x{pot.Value}");
        ShowWins(Model.Data.WinStreakCount);
        ShowPlayers(Provider.GetAliveParticipantsCount());
    }

    public void ShowWins(int count) => m_levelsCounterText.SetText(StreakTournamentKit.Wins(count));
    /// <summary>
    /// The total is read anew on each call, also while the matching panel counts up.
    /// </summary>
    public void ShowPlayers(int count) => m_playersCounterText.SetText($"{count}/{Provider.GetAllParticipantsCount()}");
}
