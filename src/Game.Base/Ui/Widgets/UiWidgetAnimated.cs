/*
 * Shows and hides through one optional animation and reports the end to two hooks that derived
 * widgets can override. IsShowed changes with the call, not when the movement ends. The generic
 * variant also keeps the data as T.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A widget that comes and goes as a whole. Without an animation it does so at once.</summary>
public class UiWidgetAnimated : UiAbstractWidget
{
    internal UIAnimation? m_widgetAnimation;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        SetShown(true, widgetData);
        if (m_widgetAnimation is null) OnAnimationShowCompleted();
        else m_widgetAnimation.Show(Node, immediate, OnAnimationShowCompleted);
    }

    public override void HideWidget(bool immediate = false)
    {
        // Without an animation the hook runs while IsShowed is still true and BaseData is set;
        // both are reset below.
        if (m_widgetAnimation is null) OnAnimationHideCompleted();
        else m_widgetAnimation.Hide(Node, immediate, OnAnimationHideCompleted);
        SetShown(false, null);
    }

    protected virtual void OnAnimationShowCompleted() { }

    protected virtual void OnAnimationHideCompleted() { }
}

public class UiWidgetAnimated<T> : UiWidgetAnimated where T : UIPanelData
{
    public override Type RequiredPanelDataType => typeof(T);

    /// <summary>Stays readable while the widget goes.</summary>
    protected T? Data { get; private set; }

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Assigned after the base call, so without an animation OnAnimationShowCompleted has
        // already run and seen the former Data.
        Data = (T?)widgetData;
    }
}
