/*
 * Builds a closed and an open lock icon in one node, the open one hidden at first. The icons and
 * the UnlockAnimation are given the same rects, and the animation comes back to the caller for
 * playing.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

static class EventLock
{
    /// <summary>A lock that springs open and falls away.</summary>
    public static Node Create(UiRect rect, Color color, out UnlockAnimation animation)
    {
        animation = new() { m_lockRoot = UiRect.Fill(), m_unlockRoot = UiRect.Fill() };
        var open = Kit.Icon("lock-open", animation.m_unlockRoot, color);
        open.ActiveSelf = false;
        return new("Lock", rect: rect) { animation, (animation.m_canvasGroup = new CanvasGroup()), Kit.Icon("lock", animation.m_lockRoot, color), open };
    }
}
