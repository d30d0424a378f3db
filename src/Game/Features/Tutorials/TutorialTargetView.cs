/*
 * Opens one hole in a dark fade, around the latest target. Showing raises a counter and starts a
 * wait; the hole is made after the delay, and only if no later show or hide has raised the counter
 * meanwhile. Hiding raises it too, and so cancels a show that is still waiting.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Darkens the whole screen but for the thing that a lesson points to.</summary>
public sealed class TutorialTargetView : UiComponent
{
    const string Hole = "target";

    [Wired] internal TutorialFadeWidget m_fade = null!;
    [Wired] internal Canvas m_canvas = null!;
    [Wired] internal UiRect m_highlight = null!;
    internal float m_delayStartShowBackground = 1, m_delayShowBackground = 2, m_delayHideBackground = 2, m_delayBeforeNextStep = 1;

    [Inject] readonly UIManager m_uiManager = null!;

    /// <summary>Counts what was asked for: only the last counts.</summary>
    int m_wish;

    public bool IsShowing { get; private set; }

    /// <param name="mask">The shape of the light.</param>
    public void ShowTutorial(UiRect target, Sprite? mask = null)
    {
        // Chosen before IsShowing is set below: a first target waits for the start delay, a
        // following one for the delay between steps.
        var delay = IsShowing ? m_delayBeforeNextStep : m_delayStartShowBackground;
        if (IsShowing) m_fade.RemoveFade(Hole);
        IsShowing = true;
        ShowLater(target, mask, delay, ++m_wish).Forget();
    }

    /// <summary>For a thing of the world: the light lies where the camera sees it.</summary>
    public void ShowTutorial(Node target, Camera camera)
    {
        // Worked out once, at the call: the light does not follow a thing or a camera that moves
        // later.
        var place = camera.WorldToViewport(target.Position);
        m_highlight.AnchorMin = m_highlight.AnchorMax = new(place.X, place.Y);
        ShowTutorial(m_highlight);
    }

    public void HideTutorial()
    {
        if (IsShowing) Hide(m_delayHideBackground);
    }

    public void HideTutorialForce()
    {
        // Runs even when IsShowing is false, so it also cuts short an earlier hide that is still
        // fading.
        Hide(0);
        m_fade.m_canvasGroup.Alpha = 0;
    }

    protected override void OnAwake() => m_canvas.WorldCamera = m_uiManager.UiCamera;

    void Hide(float duration)
    {
        m_wish++;
        IsShowing = false;
        m_fade.m_hideDuration = duration;
        m_fade.Close(Hole);
    }

    async Task ShowLater(UiRect target, Sprite? mask, float delay, int wish)
    {
        await Wait.Seconds(delay);
        // Two quick calls get wishes 1 and 2: when the first wakes, 1 is not 2 and it gives up.
        // The view or the target may also have been destroyed during the wait.
        if (wish != m_wish || IsDestroyed || target.Node.IsDestroyed) return;
        m_fade.AddFade(Hole, new(BlockWithMask: false, mask, target.Node.Position, Vector3.Zero, new(target.Size, 0)), target);
        m_fade.m_showDuration = m_delayShowBackground;
        _ = m_fade.Show();
    }
}
