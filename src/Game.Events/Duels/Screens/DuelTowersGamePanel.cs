/*
 * Runs a duel on top of the common game panel. Init starts the duel and names the opponent,
 * ShowPanel listens for the duel being lost while the level is still played, and OnLevelEndSignal
 * picks the widget and the times for the result. Whatever is delayed here runs under this panel as
 * its tween id, which is how it is called off.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Duels;

/// <summary>The screen of a duel: a level, with the score above its board.</summary>
public sealed class DuelTowersGamePanel : BaseGamePanel
{
    /// <summary>The opponent's win is seen first.</summary>
    const float OvertakenDelay = 1.8f;

    [Wired] internal DuelTowersProgressBarWidget m_progressWidget = null!;
    [Wired] internal DuelTowersLevelCompletedWidget m_duelTowersLevelCompletedWidget = null!;
    [Wired] internal Glyphora m_opponentText = null!;

    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] DuelTowersLifetimeController Lifetime { get; set; } = null!;
    [Inject] DuelTowersStorageModel Storage { get; set; } = null!;
    [Inject] DuelTowersRemoteConfig Config { get; set; } = null!;
    [Inject] DuelTowersEventController Duel { get; set; } = null!;
    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;

    protected override ELevelMode GetLevelMode() => ELevelMode.DuelTowers;

    protected override void ShowMenu() => Panels.ShowEventPanel(DuelTowersConstants.EventName, Lifetime.EventId);

    protected override void Init(BaseLevelData? levelData)
    {
        // Comes before the base call, so that whatever the base reads of the duel already belongs
        // to this level. Without level data no duel is started, but the panel is still set up.
        if (levelData is not null) Duel.StartLevel(levelData);
        m_opponentText.SetText(Bundles.GetCurrentEventBundle() is { } tower ? Terms.Translate(tower.AuthorNameKey) : "");
        base.Init(levelData);
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // The overtaken panel opens 1.8 seconds after the loss. SetId is needed: without it
        // neither HidePanel nor the end of the level could stop the waiting call.
        Subscribe(Duel.OnDuelLost, _ => Tween.After(OvertakenDelay, () => UIManager.ShowPanel<DuelTowersOvertakenPanel>()).SetId(this), SubscriptionStage.Show);
    }

    public override void HidePanel(bool hideInstant)
    {
        // A loss in the last 1.8 seconds would otherwise open its panel over the next screen.
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }

    protected override void IncreaseAttemptsCount()
    {
        Storage.ProgressData.AttemptsCount++;
        // Saved at once, so the attempt still counts if the app is closed in mid-duel.
        Storage.Save();
    }

    /// <summary>A duel that is lost on points has its result, too. None repeats the saying, which stands until it is read, or until a key.</summary>
    protected override void OnLevelEndSignal(LevelEndSignal signal)
    {
        // Stands before the early return, so a restart or a return to the menu drops a waiting
        // overtaken panel as well.
        Tweens.Kill(this);
        if (signal.IsRestart || signal.IsReturnToMenu) return;
        if (Duel.IsPlayerWin) m_progressWidget.PlayCompleteAnimation();
        // Times and widget are picked as a pair, so that the delay set on the next line belongs to
        // the widget that is played.
        var (times, widget) = Duel.IsPlayerWin ? (Config.WinLevelAnimation, m_duelTowersLevelCompletedWidget) : (Config.LossLevelAnimation, m_levelCompletedWidget);
        widget.m_animationDuration = times.HideFieldDelay;
        PlayCompleteLevelAnimation(signal.FormDebug, times, widget);
    }

    /// <summary>The saying is seen whole.</summary>
    protected override void HideSurroundings()
    {
        base.HideSurroundings();
        FieldController.ShowWhole();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<DuelTowersGamePanel>();
    }
}
