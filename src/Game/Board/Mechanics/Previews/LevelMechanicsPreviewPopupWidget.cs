/*
 * Plays a card's whole appearance as one sequence and gives the caller a task that ends with it.
 * ShowWidget resets the card, listens for the tap and starts the sequence; the tap, the sequence's
 * end and outside callers all finish in HideWidget.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Board;

/// <summary>A card that pops up, stays for a moment and flies off. A tap sends it away at once.</summary>
public sealed class LevelMechanicsPreviewPopupWidget : UiComponent
{
    /// <summary>
    /// With the default stay the card takes about 1.9 seconds: 0.4 of waiting, 0.38 to pop up,
    /// 0.866 at rest and 0.27 to leave.
    /// </summary>
    const float FirstScaleDuration = 0.25f, ScaleDuration = 0.066f, AppendInterval = 0.866f, PrependInterval = 0.4f;
    const float FirstYOffsetDuration = 0.083f, SecondYOffsetDuration = 0.183f, ScaleValue = 1.2f;
    const float StartYPosition = 342, FirstYPosition = 300, SecondYPosition = 893;

    [Wired] internal UiRect m_root = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Button m_skipButton = null!;

    /// <summary>How long the card stays for who neither types nor clicks.</summary>
    internal float m_stay = AppendInterval;

    /// <summary>
    /// Set only while a card is shown, which is what IsAnimationPlaying reads.
    /// </summary>
    TaskCompletionSource? m_shown;

    public bool IsAnimationPlaying => m_shown is not null;

    /// <summary>Ends when the card is gone.</summary>
    public Task ShowWidget(BaseLevelData levelData, ELevelPreviewTrigger trigger)
    {
        // Ends a card still showing, so its awaiter is released and the click handler isn't added
        // twice.
        HideWidget();
        (m_root.AnchoredPosition, m_root.Node.LocalScale, m_canvasGroup.Alpha) = (new(0, StartYPosition), Vector3.Zero, 1);
        Node.ActiveSelf = true;
        m_skipButton.Clicked += HideWidget;
        m_shown = new();
        new Sequence(this).AppendPause(PrependInterval)
            .Append(m_root.Node.ScaleTo(1, FirstScaleDuration).SetEase(TweenEase.Linear))
            .Append(m_root.Node.ScaleTo(new Vector3(ScaleValue, ScaleValue, 1), ScaleDuration).SetEase(TweenEase.Linear))
            .Append(m_root.Node.ScaleTo(1, ScaleDuration).SetEase(TweenEase.Linear))
            .AppendPause(m_stay)
            .Append(m_root.MoveYTo(FirstYPosition, FirstYOffsetDuration).SetEase(TweenEase.Linear))
            .Append(m_root.MoveYTo(SecondYPosition, SecondYOffsetDuration).SetEase(TweenEase.Linear))
            .Join(m_canvasGroup.FadeTo(0, SecondYOffsetDuration).SetEase(TweenEase.Linear))
            .OnComplete(HideWidget);
        return m_shown.Task;
    }

    public void HideWidget()
    {
        Tweens.Kill(this);
        m_skipButton.Clicked -= HideWidget;
        Node.ActiveSelf = false;
        // The field is cleared before the task completes, because the awaiting code may run right
        // inside TrySetResult and show the next card. A repeated call finds null and completes
        // nothing.
        var shown = m_shown;
        m_shown = null;
        shown?.TrySetResult();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
