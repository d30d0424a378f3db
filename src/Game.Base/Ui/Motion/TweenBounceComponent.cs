/*
 * Chains two scale tweens on one node into a sequence made for this component, and lets the caller
 * choose whether the scale is first reset.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Motion;

/// <summary>Swells and settles.</summary>
public sealed class TweenBounceComponent : TweenBaseComponent
{
    [Wired] internal Node m_scaleRoot = null!;
    internal TweenScaleParameters m_bounceInParameters = new() { Scale = Vector3.One, DefaultScale = Vector3.One };
    internal TweenScaleParameters m_bounceOutParameters = new() { Scale = Vector3.One, DefaultScale = Vector3.One };

    public Node ScaleRoot => m_scaleRoot;

    public override Tween PlayIn() => Bounce(reset: false);

    public Tween PlayInWithReset() => Bounce(reset: true);

    /// <summary>
    /// The reset acts while the sequence is built, so only the first step takes it.
    /// </summary>
    Sequence Bounce(bool reset) => new Sequence(this)
        .Append(m_scaleRoot.DOScale(m_bounceInParameters, reset: reset))
        .Append(m_scaleRoot.DOScale(m_bounceOutParameters));
}
