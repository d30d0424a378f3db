/*
 * Shows a thought bubble beside the opponent while their bot plays. Build makes it invisible,
 * OnAwake ties it to the bot's moves and to the end of the duel, and OnMoveStarted decides whether
 * it comes or goes. Both animations run under this widget as their id, so each kills the other
 * before it starts. UpdateVisual gives the circles the opponent's colour.
 */
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Duels;

/// <summary>The opponent is thinking: a bubble comes and goes with the moves that score.</summary>
public sealed class DuelTowersAuthorBubbleWidget : UiComponent
{
    const float StepTime = 0.12f;

    [Wired] internal TextDotAnimation m_textDotAnimation = null!;
    [Wired] internal Shape m_circle1 = null!, m_circle2 = null!;
    [Wired] internal CanvasGroup m_bubbleCanvasGroup = null!;

    readonly CompositeDisposable m_subscriptions = [];
    /// <summary>
    /// Counts only the moves that score, over the widget's whole life.
    /// </summary>
    int m_successMoveCount;

    public bool IsShowing { get; private set; }

    [Inject] DuelTowersBotController Bot { get; set; } = null!;
    [Inject] DuelTowersEventController Duel { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    /// <summary>It rises to the left of its place.</summary>
    public Node Build(UiRect rect)
    {
        m_textDotAnimation = new() { m_hasLocalizedText = false, m_delayBetweenDots = 0.35f };
        var bubble = Kit.Pill(UiRect.Box(104, 52, -96, 22),
            Kit.Text("", 48, out m_textDotAnimation.m_targetText, FontWeight.ExtraBold, Kit.SoftInk, UiRect.Box(104, 70, 0, 16)));
        // Alpha and scale start at zero, as the show animation brings up both.
        bubble.Add(m_bubbleCanvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false });
        bubble.LocalScale = Vector3.Zero;
        return new("Thought", rect: rect) { this, m_textDotAnimation, Circle(12, -6, 0, out m_circle1), Circle(18, -26, 10, out m_circle2), bubble };

        static Node Circle(float size, float x, float y, out Shape shape) => new("Circle", rect: UiRect.Box(size, size, x, y))
        {
            (shape = new Shape { Color = Color.Clear, Corners = Corners.Round, RaycastTarget = false }),
        };
    }

    /// <summary>
    /// Alpha goes to zero with the new colour, since showing fades the circles in.
    /// </summary>
    public void UpdateVisual(DuelTowersBotIconsVisualData data) => m_circle1.Color = m_circle2.Color = data.BubbleCircleColor.WithAlpha(0);

    protected override void OnAwake()
    {
        m_subscriptions.Add(Bot.OnMoveStartedCommand.Subscribe(OnMoveStarted));
        m_subscriptions.Add(Duel.OnDuelLost.Subscribe(_ => PlayHideAnimation()));
        Signals.Listen<LevelEndSignal>(m_subscriptions, _ => PlayHideAnimation());
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        m_subscriptions.Dispose();
    }

    void OnMoveStarted(bool isMoveSuccess)
    {
        // The count rises only on a scoring move, as && skips the rest after a miss. Scoring moves
        // 1, 3 and 5 find 0, 2 and 4 and may open the bubble; 2 and 4 do not. Any move, scoring or
        // not, closes a bubble that is open.
        var isItsTurn = isMoveSuccess && m_successMoveCount++ % 2 == 0;
        if (IsShowing) PlayHideAnimation();
        else if (isItsTurn) PlayShowAnimation();
    }

    void PlayShowAnimation()
    {
        // Set at once, not when the animation ends, so that a move in between already sees the new
        // state.
        IsShowing = true;
        Tweens.Kill(this);
        new Sequence(this).Append(m_circle1.FadeTo(1, StepTime)).Append(m_circle2.FadeTo(1, StepTime))
            .Append(m_bubbleCanvasGroup.Node.DOScale(Kit.PopIn())).Join(m_bubbleCanvasGroup.FadeTo(1, StepTime))
            .Append(m_textDotAnimation.StartAnimation);
    }

    void PlayHideAnimation()
    {
        IsShowing = false;
        Tweens.Kill(this);
        m_textDotAnimation.StopAnimation();
        new Sequence(this).Append(m_bubbleCanvasGroup.Node.DOScale(Kit.PopOut())).Join(m_bubbleCanvasGroup.FadeTo(0, StepTime))
            .Join(m_circle1.FadeTo(0, StepTime)).Join(m_circle2.FadeTo(0, StepTime));
    }
}
