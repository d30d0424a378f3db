/*
 * Shows the result card of a duel when the base widget is initialised: it hides the bar above the
 * board, sets up its own and lets the card pop in.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Duels;

/// <summary>Tells how the duel has ended, where the keys were.</summary>
public sealed class DuelTowersLevelCompletedWidget : LevelCompletedWidget
{
    [Wired] internal DuelTowersProgressBarWidget m_progressBarWidget = null!;
    [Wired] internal Glyphora m_outcomeText = null!;
    [Wired] internal Node m_card = null!;

    /// <summary>The one above the board, whose place this takes.</summary>
    [Wired] internal DuelTowersProgressBarWidget m_liveBarWidget = null!;

    [Inject] DuelTowersEventController Duel { get; set; } = null!;

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        // Otherwise the same score would be seen twice, above the board and on the card.
        m_liveBarWidget.Node.ActiveSelf = false;
        m_progressBarWidget.Initialize();
        // There are two texts for three endings, so a draw is told as a win.
        m_outcomeText.SetText(Terms.Translate(Duel.IsWonOrDrawn ? "duel.won" : "duel.lost"));
        m_card.DOScale(Kit.PopIn(), reset: true).SetId(this);
    }
}
