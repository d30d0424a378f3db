/*
 * Shows a message with its close button: ShowWidget attaches the button's listener and HideWidget
 * takes it off again, so the two calls belong in pairs, and a click leads through HideWidget to
 * OnCloseEvent.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A message with a button that closes it.</summary>
public sealed class TutorialMessagePopupWidget : UiWidgetAnimated
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    internal Animator? m_animator;
    internal string m_animatorTrigger = "play_show";

    /// <summary>The player has closed the message: it goes already.</summary>
    public event Action? OnCloseEvent;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        m_closeButton.AddListener(OnCloseClicked);
        m_closeButton.ShowWidget();
        base.ShowWidget(widgetData, immediate);
        if (Exists(m_animator)) m_animator.SetTrigger(m_animatorTrigger);
    }

    public override void HideWidget(bool immediate = false)
    {
        m_closeButton.RemoveListener(OnCloseClicked);
        m_closeButton.HideWidget();
        base.HideWidget(immediate);
    }

    void OnCloseClicked()
    {
        // Hidden before the event, so a listener that shows the message again isn't undone by this
        // hide.
        HideWidget();
        OnCloseEvent?.Invoke();
    }
}
