/*
 * Wraps tweens of TweenExtensions as components that hold their target and their parameters. A
 * widget calls PlayIn or PlayOut and gets a new tween with each call, or null where the component
 * has no such movement. Single tweens take the component as id and sequences take it as
 * constructor argument, and OnDestroyed kills by that same component.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Motion;

/// <summary>
/// A movement set up on a template, for widgets that only say when it plays: they put what they get into timelines of their own. It ends with
/// its component.
/// </summary>
public abstract class TweenBaseComponent : Component
{
    public virtual Tween? PlayIn() => null;

    /// <summary>
    /// Of the components here only the fade overrides it; with the others a caller gets null and
    /// has nothing to append.
    /// </summary>
    public virtual Tween? PlayOut() => null;

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>Shakes something from its upright position.</summary>
public sealed class TweenShakeRotationComponent : TweenBaseComponent
{
    [Wired] internal Node m_shakeRoot = null!;
    internal TweenRotationShakeParameters m_shakeParameters = new();

    public override Tween PlayIn()
    {
        // Happens when PlayIn is called, not when the shake starts: with other steps ahead of it
        // in a timeline, the node is upright from the call on.
        m_shakeRoot.LocalRotation = Quaternion.Identity;
        return m_shakeRoot.DOShakeRotation(m_shakeParameters).SetId(this);
    }
}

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
    /// A reset in the second step would act at the call too, and overwrite the scale that the first
    /// had just set.
    /// </summary>
    Sequence Bounce(bool reset) => new Sequence(this)
        .Append(m_scaleRoot.DOScale(m_bounceInParameters, reset: reset))
        .Append(m_scaleRoot.DOScale(m_bounceOutParameters));
}

public sealed class TweenFadeImageComponent : TweenBaseComponent
{
    [Wired] internal Graphic m_targetImage = null!;
    /// <summary>
    /// The way out sets no Alpha because a new set already has 0.
    /// </summary>
    internal TweenFadeParameters m_fadeInParameters = new() { Alpha = 1 }, m_fadeOutParameters = new();

    public Graphic TargetImage => m_targetImage;

    public override Tween PlayIn() => m_targetImage.DOFade(m_fadeInParameters).SetId(this);

    public override Tween PlayOut() => m_targetImage.DOFade(m_fadeOutParameters).SetId(this);
}

public class TweenAnchorPosComponent : TweenBaseComponent
{
    [Wired] internal UiRect m_moveRoot = null!;
    internal TweenAnchorMoveParameters m_showParameters = new();

    public UiRect MoveRoot => m_moveRoot;
    public TweenAnchorMoveParameters ShowParameters => m_showParameters;

    public override Tween PlayIn() => m_moveRoot.DOAnchorPos(m_showParameters).SetId(this);
}

/// <summary>Up and down again.</summary>
public sealed class TweenAnchorJumpComponent : TweenAnchorPosComponent
{
    internal TweenAnchorMoveParameters m_downParameters = new();

    /// <summary>
    /// The inherited m_showParameters lead the first half and m_downParameters the second. Both
    /// need setting: new ones lead to (0, 0) with a duration of 0.
    /// </summary>
    public override Tween PlayIn() => new Sequence(this).Append(base.PlayIn()).Append(MoveRoot.DOAnchorPos(m_downParameters));
}
