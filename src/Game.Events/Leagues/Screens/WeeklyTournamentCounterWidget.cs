using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The points that the level has brought so far, above its combo. Where there are combos it takes the place of the way back.</summary>
public sealed class WeeklyTournamentCounterWidget : UiComponent, IGamePanelElement
{
    [Wired] internal Glyphora m_counterText = null!;
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;

    readonly CompositeDisposable m_subscriptions = [];
    string m_levelId = "";
    Color m_color = Kit.Ink;

    [Inject] ComboDataProvider ComboData { get; set; } = null!;
    [Inject] IComboModuleCore Combo { get; set; } = null!;
    [Inject] WeeklyTournamentModel Model { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public static WeeklyTournamentCounterWidget Create()
    {
        var counter = new WeeklyTournamentCounterWidget();
        var tile = Kit.Plate(UiRect.Box(112, 112, 40, -56, Anchor.TopLeft), Kit.CardColor, Kit.Ink.WithAlpha(0.1f), edgeHeight: 4, corner: 36,
            Kit.Text("", 38, out counter.m_counterText, FontWeight.ExtraBold, rect: UiRect.Row(50, -6, left: 8, right: 8)).OneLine().InLeague(WeeklyTournamentResourcesConfig.Accent),
            ComboWidget.Create(UiRect.Row(56, 6, 0))).Themed(out counter.m_themeApplier);
        tile.Add(counter);
        return counter;
    }

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel)
    {
        m_levelId = levelData.GetLevelId();
        m_subscriptions.Clear();

        // The module has listened for longer, and so has counted the letter by then.
        Signals.Listen<LetterDecryptSignal>(m_subscriptions, _ => Bounce());
        Signals.Listen<ComboInitializedSignal>(m_subscriptions, _ => ShowScore());
        ShowScore();
        m_themeApplier.Apply();
        m_color = m_counterText.Color;
    }

    public void DeInitializeGamePanelElement() => m_subscriptions.Clear();
    public void ShowElement() { }
    public void HideElement() { }

    protected override void OnAwake() => Node.ActiveSelf = ComboData.IsComboEnabled();

    protected override void OnDestroyed()
    {
        m_subscriptions.Dispose();
        Tweens.Kill(this);
    }

    void ShowScore() => m_counterText.SetText($"{Model.GetScore(m_levelId)}");

    void Bounce()
    {
        var (number, flash) = (m_counterText.Node, ComboData.GetComboVisualData(Combo.GetCurrentComboValue())?.ProgressBarColor ?? m_color);
        Tweens.Kill(this);
        (number.LocalScale, m_counterText.Color) = (Vector3.One, m_color);
        new Sequence(this)
            .Append(number.ScaleTo(1.2f, 0.08f)).Join(m_counterText.ColorTo(flash, 0.08f))
            .Append(ShowScore)
            .Append(number.ScaleTo(1, 0.2f).SetEase(TweenEase.OutBack)).Join(m_counterText.ColorTo(m_color, 0.4f));
    }
}

/// <summary>A medal that flies in a curve to the counter, and then goes back to its pool.</summary>
public sealed class WeeklyTournamentCounterFlyWidget : PoolableItem
{
    [Wired] internal Image m_image = null!;
    internal float m_startFlyDelay = 0.5f, m_flyTime = 0.25f, m_updateScoreDelay = 1, m_destroyDelay = 1;
    internal float m_controlPointPosition = 0.5f;
    internal int m_pointsCount = 20;
    internal Vector2 m_curveDeviationFactor = new(0.3f, 0);

    public void PlayFlyAnimation(UiRect fromPoint, UiRect toPoint, Action? updateScoreAction)
    {
        Tweens.Kill(this);
        (Node.Position, Node.LocalScale) = (fromPoint.Node.Position, Vector3.Zero);
        var way = CurveUtils.CreateCurve(fromPoint.Node.Position, toPoint.Node.Position, m_pointsCount, m_controlPointPosition, m_curveDeviationFactor);
        new Sequence(this)
            .Append(Node.ScaleTo(1, m_startFlyDelay).SetEase(TweenEase.OutBack))
            .Append(Node.MoveAlong(way, m_flyTime))
            .Append(Node.ScaleTo(0, 0.1f))
            .AppendPause(m_destroyDelay)
            .Insert(m_updateScoreDelay, () => updateScoreAction?.Invoke())
            .OnComplete(Dispose);
    }

    protected override void OnHide()
    {
        Tweens.Kill(this);
        base.OnHide();
    }
}

sealed class WeeklyTournamentCounterFlyTemplate : Template<WeeklyTournamentCounterFlyWidget>
{
    protected override Node Build(WeeklyTournamentCounterFlyWidget widget)
    {
        var medal = ContestKit.Picture("reward-medal", UiRect.Box(56, 56), out widget.m_image);
        medal.Add(widget);
        return medal;
    }
}
