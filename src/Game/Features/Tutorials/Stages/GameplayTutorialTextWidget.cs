/*
 * Fades a group of words in when the widget is initialized and out when it is deinitialized. Both
 * fades carry the widget itself as their id, so each can stop the other before it starts.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialTextWidget : UIWidget
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal TweenFadeParameters m_showParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(Kit.ArriveTime);
    internal TweenFadeParameters m_hideParameters = new TweenFadeParameters().Lasting(0.15f);

    protected override void InternalInitialization()
    {
        // A fade-out still running would otherwise switch the node off under words just shown.
        Tweens.Kill(this);
        Node.ActiveSelf = true;
        m_canvasGroup.DOFade(m_showParameters).SetId(this);
    }

    protected override void InternalDeinitialization()
    {
        Tweens.Kill(this);
        // The node goes off only when the fade has ended; sooner, and the fade would not be seen.
        m_canvasGroup.DOFade(m_hideParameters).SetId(this).OnComplete(() => Node.ActiveSelf = false);
    }
}
