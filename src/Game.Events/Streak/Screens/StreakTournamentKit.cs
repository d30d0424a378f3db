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
using Zarnock.Game.Ui.Palette;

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
        stats.m_rewardCounterText.Padding = new(64, 0, 0, 0);
        prize.Add(ContestKit.Picture("", UiRect.Box(64, 64, -52, 22), out stats.m_rewardImage));
        var card = Kit.Box(rect, ground, 40, Column(0, "streak.wins", out stats.m_levelsCounterText), Column(1, "streak.still_in", out stats.m_playersCounterText), prize);
        card.Add(stats);
        return card;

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
    public void ShowPlayers(int count) => m_playersCounterText.SetText($"{count}/{Provider.GetAllParticipantsCount()}");
}

/// <summary>Dresses what is below it in the style of the day's first streak tournament.</summary>
public sealed class StreakTournamentPalette(EventsPaletteBindersContainer binders) : Component
{
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;

    public void Apply()
    {
        binders.SetEventName(EventsConstants.EventsNames.StreakTournament);
        binders.InitializeById(Model.Activity.StartId);
    }

    protected override void OnStart() => Apply();
}

static class StreakTournamentKit
{
    public static string Wins(int count) => $"{Math.Max(count, 0)}/{StreakTournamentRemoteConfig.StreakCountToComplete}";

    public static Node Badge(string icon = "bolt") => Kit.Badge(icon, Kit.BlueEdge).Colored("enter_button_color");

    public static Node InStreakStyle(this Node root)
    {
        var binders = new EventsPaletteBindersContainer();
        root.Add(binders);
        root.Add(new StreakTournamentPalette(binders));
        return root;
    }

    /// <summary>A rival: one of the town's people, in a ring of their colour.</summary>
    public static Node Face(int index, UiRect rect)
    {
        var person = Townsperson.All[(index + 1) % Townsperson.All.Count];
        return new("Face", rect: rect)
        {
            new Shape { Color = person.Color, Corners = Corners.Round, RaycastTarget = false },
            new Node("Portrait", rect: UiRect.Fill(4, 4, 4, 4)) { new Shape { Sprite = person.Portrait, Corners = Corners.Round, RaycastTarget = false } },
        };
    }

    public static Node PlayerFace(UiRect rect) => Kit.Icon("player-glad", rect, Color.White);
}
