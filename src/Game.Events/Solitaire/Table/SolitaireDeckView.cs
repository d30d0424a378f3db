using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>What lies below the deck: the sign that the hand can be dealt anew, and what that costs.</summary>
public sealed class SolitaireDeckView : UiComponent
{
    [Wired] internal Node m_resetDeckIconRoot = null!, m_adIconRoot = null!;

    public void SetAdIconActive(bool isActive) => m_adIconRoot.ActiveSelf = isActive;

    public void PlayResetDeckAnimation()
    {
        Tweens.Kill(this, complete: true);
        new Sequence(this).Append(m_resetDeckIconRoot.Spin(-1)).Join(m_resetDeckIconRoot.Bounce(0.8f));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
