/*
 * Rocks a gift box while it waits, reports the wish to open it, and takes the lid off. Both
 * buttons lead to RequestOpen, which only raises EventOpenRequested; the animation starts when a
 * caller runs PlayOpenAnimation, whose task tells when the rewards may appear. Rocking and opening
 * share this widget as their tween id, so one Kill stops either.
 */
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Rewards;

/// <summary>A box with rewards in it. It rocks a little until it is opened.</summary>
public sealed class RewardGiftWidget : UiComponent
{
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Node m_present = null!;
    [Wired] internal CanvasGroup m_presentGroup = null!, m_invitation = null!;
    [Wired] internal Button m_openButton = null!, m_closeButton = null!;
    [Wired] internal UiRect m_lid = null!, m_box = null!;

    readonly Subject<Unit> m_openRequested = new();

    public RewardWidget RewardWidget => m_rewardWidget;
    /// <summary>Comes once.</summary>
    public Observable<Unit> EventOpenRequested => m_openRequested;

    [Inject(Optional = true)] IAudioManager? AudioManager { get; set; }

    /// <summary>Ends when the lid is off and the rewards may come out.</summary>
    public Task PlayOpenAnimation()
    {
        // The rocking may stop at a tilt, so the rotation is set straight before the box opens.
        // The invitation takes no more touches from here on, although it is still fading.
        Tweens.Kill(this);
        (m_present.LocalRotation, m_invitation.BlocksRaycasts) = (Quaternion.Identity, false);
        // The box is squashed for 0.18 seconds, then springs back while lid and box part for 0.4.
        // The fade waits 0.2 and lasts 0.2, so it ends together with them, 0.58 seconds after the
        // start.
        var opening = new Sequence(this)
            .Append(m_present.ScaleTo(new Vector3(1.1f, 0.86f, 1), 0.18f).SetEase(TweenEase.OutQuad)).Join(m_invitation.FadeTo(0, 0.15f))
            .Append(() => AudioManager?.PlaySound("word").Forget())
            .Append(m_present.ScaleTo(1, 0.3f).SetEase(TweenEase.OutBack))
            .Join(m_lid.MoveTo(m_lid.AnchoredPosition + new Vector2(150, 380), 0.4f).SetEase(TweenEase.OutCubic))
            .Join(m_lid.Node.LocalRotateTo(new(0, 0, -28), 0.4f))
            .Join(m_box.MoveYTo(m_box.AnchoredPosition.Y - 160, 0.4f).SetEase(TweenEase.InQuad))
            .Join(m_presentGroup.FadeTo(0, 0.2f).SetDelay(0.2f));
        return opening.WaitAsync(DestroyToken);
    }

    protected override void OnAwake()
    {
        m_openButton.Clicked += RequestOpen;
        m_closeButton.Clicked += RequestOpen;
    }

    /// <summary>
    /// Loops without end, so it has to be killed: by PlayOpenAnimation or when the widget is
    /// disabled.
    /// </summary>
    protected override void OnEnabled() => new Sequence(this).AppendPause(0.9f).Append(m_present.PunchRotation(new(0, 0, 4), 0.8f, vibrato: 5)).SetLoops(-1);

    /// <summary>
    /// Stops an opening that is under way as well.
    /// </summary>
    protected override void OnDisabled() => Tweens.Kill(this);

    void RequestOpen()
    {
        m_openRequested.OnNext(default);
        // Completing the subject makes it ignore later values, so a second press or touch brings
        // no second request.
        m_openRequested.OnCompleted();
    }
}
