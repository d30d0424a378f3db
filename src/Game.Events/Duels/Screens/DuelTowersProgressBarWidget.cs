using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>The score of a duel: two bars that run towards each other.</summary>
public sealed class DuelTowersProgressBarWidget : UiComponent, IGamePanelElement
{
    [Wired] internal DuelTowersProgressBarItemWidget m_playerProgressWidget = null!, m_botProgressWidget = null!;
    [Wired] internal DuelTowersAuthorIconWidget m_iconWidget = null!;
    [Wired] internal Node m_circle = null!, m_circleText = null!;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] DuelTowersEventController Duel { get; set; } = null!;
    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;

    public Node Build(UiRect rect, DuelTowersAuthorBubbleWidget? bubble = null) => new("Score", rect: rect)
    {
        this,
        (m_playerProgressWidget = new()).Build(side: -1, Kit.Teal),
        (m_botProgressWidget = new()).Build(side: 1, Kit.Coral),
        DuelKit.Player(UiRect.Box(120, 120, anchor: Anchor.Left)),
        (m_iconWidget = new() { m_inLevel = true, m_bubbleWidget = bubble }).Build(UiRect.Box(120, 120, anchor: Anchor.Right)),
        (m_circle = DuelKit.Versus(UiRect.Box(92, 92, 0, -22), out m_circleText)),
        bubble is null ? [] : new[] { bubble.Build(UiRect.Box(0, 0, -128, 10, Anchor.Right)) },
    };

    public void Initialize()
    {
        m_playerProgressWidget.SetScore(Duel.PlayerPointsCount.CurrentValue, Duel.MaxScore, immediate: true);
        m_botProgressWidget.SetScore(Duel.BotPointsCount.CurrentValue, Duel.MaxScore, immediate: true);
        m_iconWidget.Initialize(Bundles.GetCurrentBundleIconId());
    }

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel)
    {
        DeInitializeGamePanelElement();
        m_subscriptions.Add(Duel.PlayerPointsCount.Subscribe(points => m_playerProgressWidget.SetScore(points, Duel.MaxScore, immediate: false)));
        m_subscriptions.Add(Duel.BotPointsCount.Subscribe(points => m_botProgressWidget.SetScore(points, Duel.MaxScore, immediate: false)));
        m_subscriptions.Add(Duel.OnDuelLost.Subscribe(_ => PlayBotWinAnimation()));
        Initialize();
    }

    public void DeInitializeGamePanelElement()
    {
        Tweens.Kill(this, complete: true);
        m_subscriptions.Clear();
        m_botProgressWidget.ResetWinLabel();
    }

    // The score stays when all else makes way.
    public void ShowElement() { }

    public void HideElement() { }

    public Sequence PlayCompleteAnimation() => new Sequence(this).Append(m_circle.Swell(1.3f)).Join(m_circleText.Swell(1.1f));

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        m_subscriptions.Dispose();
    }

    /// <summary>The sign between the two sinks back while the opponent's points stand out.</summary>
    void PlayBotWinAnimation()
    {
        new Sequence(this).Append(m_circle.Swell(0.72f, 0.22f)).Join(m_circleText.Swell(0.8f, 0.22f)).Join(m_botProgressWidget.m_pointsCountText.Node.Swell(1.4f, 0.22f));
        m_botProgressWidget.PlayWinAnimation();
    }
}
