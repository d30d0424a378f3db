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

    public virtual Tween? PlayOut() => null;

    protected override void OnDestroyed() => Tweens.Kill(this);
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

    public override Tween PlayIn() => new Sequence(this).Append(base.PlayIn()).Append(MoveRoot.DOAnchorPos(m_downParameters));
}
