using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A few words beside what they explain. They may wait for a tap; whoever shows them decides what follows it.</summary>
public sealed class TutorialPopupWidget : UiComponent
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Node m_popupRootTransform = null!;
    [Wired] internal Node m_tapToContinueRoot = null!;
    [Wired] internal Button m_tapToContinueButton = null!;
    [Wired] internal Glyphora m_messageText = null!;
    /// <summary>Laid out anew for each text, in this order.</summary>
    internal UiRect[] m_rebuildTransfoms = [];
    internal bool m_updatePosition = true;
    internal float m_showDuration = 0.2f, m_hideDuration = 0.15f;
    internal TweenEase m_showEase = TweenEase.OutQuad, m_hideEase = TweenEase.InQuad;

    int m_shownFrame;

    public event Action? OnCloseClick;

    /// <param name="Message">In the player's language.</param>
    /// <param name="Position">In the world.</param>
    public readonly record struct TutorialPopupWidgetData(bool ShowTapToContinue, string Message, Vector2 Position);

    public void ShowWidget(in TutorialPopupWidgetData data)
    {
        m_messageText.SetText(data.Message);
        if (m_updatePosition) m_popupRootTransform.Position = new(data.Position, m_popupRootTransform.Position.Z);
        SetTouchable(data.ShowTapToContinue);
        m_tapToContinueButton.IsInteractable = data.ShowTapToContinue;
        m_tapToContinueButton.Node.ActiveSelf = m_tapToContinueRoot.ActiveSelf = data.ShowTapToContinue;
        // Never twice, however often it is shown.
        m_tapToContinueButton.Clicked -= OnTap;
        if (data.ShowTapToContinue) m_tapToContinueButton.Clicked += OnTap;
        RebuildTransforms();
        ShowAnimation();
    }

    /// <param name="point">Null leaves it where it is.</param>
    public void ShowAt(UiRect? point, string message, bool waitsForTap)
    {
        var position = (point?.Node ?? m_popupRootTransform).Position;
        ShowWidget(new(waitsForTap, message, new(position.X, position.Y)));
    }

    public void HideWidget()
    {
        m_tapToContinueButton.Clicked -= OnTap;
        SetTouchable(false);
        HideAnimation();
    }

    public Tween ShowAnimation()
    {
        m_shownFrame = GameHost.Current.Time.Frame;
        return Fade(1, m_showDuration, m_showEase);
    }

    public Tween HideAnimation() => Fade(0, m_hideDuration, m_hideEase);

    public void RebuildTransforms()
    {
        foreach (var rect in m_rebuildTransfoms) Layout.Rebuild(rect);
    }

    /// <summary>Enter and Escape count as a tap, but not the stroke that brought the message.</summary>
    protected override void OnUpdate()
    {
        if (TutorialKeys.WantsToGoOn && GameHost.Current.Time.Frame > m_shownFrame && m_tapToContinueButton.IsWithinReach()) m_tapToContinueButton.Click();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void OnTap() => OnCloseClick?.Invoke();

    void SetTouchable(bool isTouchable) => m_canvasGroup.IsInteractable = m_canvasGroup.BlocksRaycasts = isTouchable;

    Tween Fade(float alpha, float duration, TweenEase ease)
    {
        Tweens.Kill(this);
        return m_canvasGroup.FadeTo(alpha, duration).SetEase(ease).SetId(this);
    }
}
