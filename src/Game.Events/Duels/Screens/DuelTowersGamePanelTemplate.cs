/*
 * Builds a duel's screen by changing the one the base template makes. The board is shortened from
 * above, and the strip won by this takes the opponent's name and the score bar. Outcome makes the
 * result card, which is added last and stays inactive until the duel has ended.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersGamePanelTemplate : GamePanelTemplate<DuelTowersGamePanel, DuelTowersGameplayInstaller>
{
    const float ScoreTop = 196, ScoreHeight = 120;

    protected override Node Build(DuelTowersGamePanel panel)
    {
        var root = base.Build(panel);
        var board = root.FindBelow<BaseFieldController>(inactive: true)!.m_scrollRoot;
        // Leaves 196 + 120 + 24 = 340 free at the top: the bar's offset, its height and a gap of
        // 24 to the board.
        board.OffsetMax = board.OffsetMax with { Y = -ScoreTop - ScoreHeight - 24 };
        var title = root.FindName("Title")!;
        title.Add(Kit.Text("", 40, out panel.m_opponentText, FontWeight.Bold, rect: UiRect.Box(480, 112, 4, -56, Anchor.Top)).OneLine());
        title.Add((panel.m_progressWidget = new()).Build(UiRect.Box(1000, ScoreHeight, 0, -ScoreTop, Anchor.Top), new()));
        // Has to follow the line that makes m_progressWidget, since the outcome hides that bar
        // when it takes its place.
        root.Add(Outcome(panel.m_duelTowersLevelCompletedWidget = new() { m_liveBarWidget = panel.m_progressWidget }));
        return root;
    }

    /// <summary>
    /// Left empty for Build to fill. The name must stay, because Build finds the node by it and
    /// would fail on null.
    /// </summary>
    protected override Node Title() => new("Title", rect: UiRect.Fill());

    static Node Outcome(DuelTowersLevelCompletedWidget widget)
    {
        widget.m_card = Kit.Card(UiRect.Box(1040, 340, 0, 380, Anchor.Bottom, Anchor.Center),
            Kit.Text("", 64, out widget.m_outcomeText, FontWeight.ExtraBold, rect: UiRect.Row(90, -44, left: 60, right: 60)).OneLine(),
            (widget.m_progressBarWidget = new()).Build(UiRect.Box(980, ScoreHeight, 0, 50, Anchor.Bottom)));
        return new("Outcome", active: false, rect: UiRect.Fill())
        {
            widget,
            new TouchArea(),
            (widget.m_button = new Button { Transition = ControlTransition.None }),
            widget.m_card,
        };
    }
}
