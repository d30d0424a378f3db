using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Services;

/// <summary>Tells for a moment that a code did not work.</summary>
public sealed class PromoCodeMessagePopupWidget : Component
{
    internal float m_delayBeforeHide = 3;

    double m_end;

    public void Show() => (m_end, Node.ActiveSelf) = (GameHost.Current.Time.Now + m_delayBeforeHide, true);

    protected override void OnUpdate() => Node.ActiveSelf = GameHost.Current.Time.Now < m_end;
}
