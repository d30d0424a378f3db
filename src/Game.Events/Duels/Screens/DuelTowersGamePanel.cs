using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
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
        if (levelData is not null) Duel.StartLevel(levelData);
        m_opponentText.SetText(Bundles.GetCurrentEventBundle() is { } tower ? Terms.Translate(tower.AuthorNameKey) : "");
        base.Init(levelData);
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(Duel.OnDuelLost, _ => Tween.After(OvertakenDelay, () => UIManager.ShowPanel<DuelTowersOvertakenPanel>()).SetId(this), SubscriptionStage.Show);
    }

    public override void HidePanel(bool hideInstant)
    {
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }

    protected override void IncreaseAttemptsCount()
    {
        Storage.ProgressData.AttemptsCount++;
        Storage.Save();
    }

    /// <summary>A duel that is lost on points has its result, too.</summary>
    protected override void OnLevelEndSignal(LevelEndSignal signal)
    {
        Tweens.Kill(this);
        if (signal.IsRestart || signal.IsReturnToMenu) return;
        if (!Duel.IsPlayerWin)
        {
            PlayCompleteLevelAnimation(signal.FormDebug);
            return;
        }
        m_progressWidget.PlayCompleteAnimation();
        PlayCompleteLevelAnimation(signal.FormDebug, signal.IsWin ? Config.WinLevelAnimation : Config.LossLevelAnimation, m_duelTowersLevelCompletedWidget);
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<DuelTowersGamePanel>();
    }
}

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
        m_liveBarWidget.Node.ActiveSelf = false;
        m_progressBarWidget.Initialize();
        m_outcomeText.SetText(Terms.Translate(Duel.IsWonOrDrawn ? "duel.won" : "duel.lost"));
        m_card.DOScale(Kit.PopIn(), reset: true).SetId(this);
    }
}

sealed class DuelTowersGamePanelTemplate : GamePanelTemplate<DuelTowersGamePanel, DuelTowersGameplayInstaller>
{
    const float ScoreTop = 196, ScoreHeight = 120;

    protected override Node Build(DuelTowersGamePanel panel)
    {
        var root = base.Build(panel);
        var board = root.FindBelow<BaseFieldController>(inactive: true)!.m_scrollRoot;
        board.OffsetMax = board.OffsetMax with { Y = -ScoreTop - ScoreHeight - 24 };
        var title = root.FindName("Title")!;
        title.Add(Kit.Text("", 40, out panel.m_opponentText, FontWeight.Bold, rect: UiRect.Box(480, 112, 4, -56, Anchor.Top)).OneLine());
        title.Add((panel.m_progressWidget = new()).Build(UiRect.Box(1000, ScoreHeight, 0, -ScoreTop, Anchor.Top), new()));
        root.Add(Outcome(panel.m_duelTowersLevelCompletedWidget = new() { m_liveBarWidget = panel.m_progressWidget }));
        return root;
    }

    protected override Node Title() => new("Title", rect: UiRect.Fill());

    static Node Outcome(DuelTowersLevelCompletedWidget widget)
    {
        widget.m_card = Kit.Card(UiRect.Box(1040, 340, 0, 420, Anchor.Bottom, Anchor.Center),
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
