using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Draws the eye to something that is new on the screen: that swells and sends out a wave, and an arrow stays nodding at it.</summary>
public sealed class TutorialPointer : UiComponent
{
    const float Delay = 0.5f;

    [Wired] internal Graphic m_waveGraphic = null!, m_arrowGraphic = null!;

    internal TweenScaleParameters m_showRootScaleUpParameters = Scale(1.15f).Lasting(0.18f, TweenEase.OutQuad, Delay);
    internal TweenScaleParameters m_showRootScaleDownParameters = Scale(1).Lasting(0.3f, TweenEase.OutBack);
    internal TweenScaleParameters m_showWaveScaleUpParameters = Scale(1.7f).Lasting(0.7f, TweenEase.OutQuad);
    internal TweenFadeParameters m_showWaveFadeParameters = new TweenFadeParameters { DefaultAlpha = 0.7f }.Lasting(0.7f, TweenEase.OutQuad);
    internal TweenFadeParameters m_showArrowFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f, delay: Delay);
    internal TweenAnchorMoveParameters m_loopArrowMoveForwardParameters = new TweenAnchorMoveParameters { TargetPosition = new(18, 0) }.Lasting(0.5f, TweenEase.InOutQuad);
    internal TweenAnchorMoveParameters m_loopArrowMoveBackParameters = new TweenAnchorMoveParameters().Lasting(0.5f, TweenEase.InOutQuad);

    public void Play(Node scaleRoot)
    {
        Stop();
        new Sequence(this).Append(scaleRoot.DOScale(m_showRootScaleUpParameters)).Append(scaleRoot.DOScale(m_showRootScaleDownParameters))
            .OnKill(() => scaleRoot.LocalScale = Vector3.One);
        new Sequence(this).AppendPause(Delay).Append(() =>
        {
            m_waveGraphic.DOFade(m_showWaveFadeParameters, reset: true).SetId(this);
            m_waveGraphic.Node.DOScale(m_showWaveScaleUpParameters, reset: true).SetId(this);
        });
        m_arrowGraphic.DOFade(m_showArrowFadeParameters).SetId(this);
        new Sequence(this)
            .Append(m_arrowGraphic.Rect.DOAnchorPos(m_loopArrowMoveForwardParameters))
            .Append(m_arrowGraphic.Rect.DOAnchorPos(m_loopArrowMoveBackParameters))
            .SetLoops(-1);
    }

    public void Stop() => Tweens.Kill(this);

    protected override void OnDestroyed() => Stop();

    static TweenScaleParameters Scale(float scale) => new() { Scale = new(scale), DefaultScale = Vector3.One };
}

/// <param name="place">Of what it points at.</param>
/// <param name="isLeft">On which side of that the arrow is.</param>
sealed class TutorialPointerTemplate(UiRect place, bool isLeft) : Template<TutorialPointer>
{
    const float Size = 76, Gap = 66;

    protected override Node Build(TutorialPointer pointer)
    {
        var arrow = Kit.Icon("arrow-right", UiRect.Box(Size, Size), Kit.GoldEdge.WithAlpha(0));
        pointer.m_arrowGraphic = arrow.GetComponent<Graphic>()!;
        var side = new Node("Side", rect: UiRect.Box(0, 0, isLeft ? -Gap : Gap, anchor: isLeft ? Anchor.Left : Anchor.Right)) { arrow };
        if (!isLeft) side.LocalRotation = EulerAngles.ToRotation(new(0, 0, 180));
        return new("Pointer", rect: place)
        {
            pointer,
            new Node("Wave", rect: UiRect.Fill()) { (pointer.m_waveGraphic = new Shape { Color = Kit.Gold.WithAlpha(0), Corners = Kit.CardCorner, RaycastTarget = false }) },
            side,
        };
    }
}
