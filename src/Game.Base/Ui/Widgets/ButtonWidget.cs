/*
 * Ties a button's presses to the widget's showing and hiding, and fires an animator trigger on a
 * click. ShowWidget enables the button after the base call and HideWidget disables it before, so
 * no press gets through while the widget is on its way out.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A button that comes and goes; it can be pressed only while it is there.</summary>
public class ButtonWidget : UiAnimatedWidget
{
    [Wired] internal Button m_button = null!;
    /// <summary>Told of every click.</summary>
    internal Animator? m_targetAnimator;
    internal string m_clickTrigger = "click";

    public Button Button => m_button;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        m_button.IsInteractable = true;
    }

    public override void HideWidget(bool immediate = false)
    {
        m_button.IsInteractable = false;
        base.HideWidget(immediate);
    }

    /// <summary>
    /// Callers take off what they add, with an equal delegate; OnDestroyed detaches only the
    /// widget's own handler.
    /// </summary>
    public void AddListener(Action action) => m_button.Clicked += action;

    public void RemoveListener(Action action) => m_button.Clicked -= action;

    protected override void OnAwake() => m_button.Clicked += OnClick;

    protected override void OnDestroyed() => m_button.Clicked -= OnClick;

    protected virtual void OnClick()
    {
        if (Exists(m_targetAnimator)) m_targetAnimator.SetTrigger(m_clickTrigger);
    }
}
