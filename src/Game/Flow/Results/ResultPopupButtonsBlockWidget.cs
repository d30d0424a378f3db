/*
 * Bounces a block of buttons into view and switches whether it takes input. ShowWidget swells the
 * target slightly and settles it at its normal size, and can be awaited; ShowAtOnce gets to the
 * end state without motion. Whatever sets the scale kills m_sequence first, so that two writers
 * never compete.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>The buttons under a result.</summary>
public sealed class ResultPopupButtonsBlockWidget : UiComponent
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Node m_targetTransform = null!;
    internal TweenScaleParameters m_bounceScaleInParameters = new TweenScaleParameters { Scale = new(1.04f) }.Lasting(Kit.ArriveTime, TweenEase.OutCubic);
    internal TweenScaleParameters m_bounceScaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.12f, TweenEase.InOutSine);

    Sequence? m_sequence;

    /// <summary>
    /// Leaves input alone: a caller that wants the buttons to work afterwards calls
    /// SetInteractable(true) itself, which ShowAtOnce does on its own.
    /// </summary>
    public async Task ShowWidget()
    {
        m_sequence?.Kill();
        m_sequence = new Sequence(this)
            .Append(m_targetTransform.DOScale(m_bounceScaleInParameters))
            .Append(m_targetTransform.DOScale(m_bounceScaleOutParameters));
        await m_sequence;
    }

    public void HideWidget() { }

    public void SetInteractable(bool interactable) => m_canvasGroup.BlocksRaycasts = interactable;

    /// <summary>Everything is as after <see cref="ShowWidget"/>, whatever went wrong on the way.</summary>
    public void ShowAtOnce()
    {
        // A bounce left running would overwrite the scale set on the next line.
        m_sequence?.Kill();
        m_targetTransform.LocalScale = Vector3.One;
        SetInteractable(true);
    }

    protected override void OnAwake()
    {
        m_sequence?.Kill();
        m_targetTransform.LocalScale = m_bounceScaleInParameters.DefaultScale;
    }

    protected override void OnDestroyed() => m_sequence?.Kill();
}
