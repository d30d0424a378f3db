/*
 * Puts the stake of the week's tournament on a screen as a small pill with a medal and a negative
 * number. The owner sets m_baseLevelData first and then calls Initialize, which hides the node or
 * fills the pill. The pill is built from its template on first need and kept for later calls.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Shows the points of the week that a player loses with a level. Where there are none, it takes no room.</summary>
public sealed class WeeklyTournamentFailCurrencyContainer : UiComponent
{
    internal BaseLevelData? m_baseLevelData;

    WeeklyTournamentCurrencyWidget? m_item;

    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;

    /// <summary>
    /// Points come first, so without level data the provider is not asked at all.
    /// </summary>
    public bool HasItems => Points > 0 && Provider.IsTournamentActive && Provider.IsTournamentAvailable;

    int Points => m_baseLevelData is null ? 0 : Provider.GetScoreForLevel(m_baseLevelData);

    public void Initialize()
    {
        Node.ActiveSelf = HasItems;
        if (!HasItems) return;
        // Added only once; a second Initialize with another level just changes the number.
        if (m_item is null) Node.Add((m_item = Template.Of<WeeklyTournamentCurrencyTemplate>().Create()).Node);
        m_item.SetCounter(Points);
    }
}

public sealed class WeeklyTournamentCurrencyWidget : UiComponent
{
    [Wired] internal Glyphora m_counterText = null!;
    internal string m_counterFormat = "-{0}";

    public void SetCounter(int count) => m_counterText.SetText(Terms.Translate(m_counterFormat, count));
}

sealed class WeeklyTournamentCurrencyTemplate : Template<WeeklyTournamentCurrencyWidget>
{
    /// <summary>
    /// From the left, the medal takes 28 to 108, the number 112 to 222, and the words begin at 226,
    /// so a wider number means moving the words too.
    /// </summary>
    protected override Node Build(WeeklyTournamentCurrencyWidget item) => new("AtStake", rect: UiRect.Box(520, 120))
    {
        item,
        new Shape { Color = Kit.Paper, Corners = Corners.Round, RaycastTarget = false },
        ContestKit.Picture("reward-medal", UiRect.Box(80, 80, 28, anchor: Anchor.Left)),
        Kit.Text("", 52, out item.m_counterText, FontWeight.ExtraBold, Kit.Coral, UiRect.Box(110, 80, 112, anchor: Anchor.Left)).OneLine(),
        Kit.Text("weekly.at_stake", 36, color: Kit.SoftInk, rect: UiRect.Fill(left: 226, right: 30)).OneLine(),
    };
}
