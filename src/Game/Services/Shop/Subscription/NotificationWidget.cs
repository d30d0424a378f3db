using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Services;

/// <summary>A short notice of the page itself: the game's own would lie below the loading screen.</summary>
public sealed class NotificationWidget : UiComponent
{
    const float ShowDuration = 2;

    [Wired] internal Glyphora m_text = null!;

    /// <summary>Not while one is shown.</summary>
    public void Show(string text)
    {
        if (Node.ActiveSelf) return;
        m_text.SetText(text);
        Node.ActiveSelf = true;
        Tween.After(ShowDuration, () => Node.ActiveSelf = false).SetTarget(this);
    }
}
