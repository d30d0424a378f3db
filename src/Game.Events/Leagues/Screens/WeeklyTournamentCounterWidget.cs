using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The points that the level has brought so far, above its combo.</summary>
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
        var tile = Kit.Plate(UiRect.Box(104, 112, 296, -56, Anchor.TopLeft), Kit.CardColor, Kit.Ink.WithAlpha(0.1f), edgeHeight: 4, corner: 36,
            Kit.Text("", 38, out counter.m_counterText, FontWeight.ExtraBold, rect: UiRect.Row(50, -6, left: 8, right: 8)).OneLine()
                .InLeague(WeeklyTournamentResourcesConfig.Accent),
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
        // With the last letter the points leave the level, before the number has changed.
        var points = $"{Model.GetScore(m_levelId)}";
        var (number, flash) = (m_counterText.Node, ComboData.GetComboVisualData(Combo.GetCurrentComboValue())?.ProgressBarColor ?? m_color);
        Tweens.Kill(this);
        (number.LocalScale, m_counterText.Color) = (Vector3.One, m_color);
        new Sequence(this)
            .Append(number.ScaleTo(1.2f, 0.08f)).Join(m_counterText.ColorTo(flash, 0.08f))
            .Append(() => m_counterText.SetText(points))
            .Append(number.ScaleTo(1, 0.2f).SetEase(TweenEase.OutBack)).Join(m_counterText.ColorTo(m_color, 0.4f));
    }
}
