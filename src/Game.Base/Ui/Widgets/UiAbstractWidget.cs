using R3;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A part of a panel that comes and goes by itself, with data like a panel's.</summary>
public abstract class UiAbstractWidget : UiComponent
{
    readonly ReactiveProperty<bool> m_isShowed = new();

    public ReadOnlyReactiveProperty<bool> IsShowed => m_isShowed;

    /// <summary>The class of the data that the widget wants, if it wants any.</summary>
    public virtual Type? RequiredPanelDataType => null;

    protected UIPanelData? BaseData { get; private set; }

    public abstract void ShowWidget(UIPanelData? widgetData = null, bool immediate = false);

    public abstract void HideWidget(bool immediate = false);

    private protected void SetShown(bool isShown, UIPanelData? data)
    {
        (m_isShowed.Value, BaseData) = (isShown, data);
    }
}

/// <summary>A widget moved by an animator.</summary>
public class UiAnimatedWidget : UiAbstractWidget
{
    internal UIPanelAnimator m_uiPanelAnimator = new();

    public UIPanelAnimator UIPanelAnimator => m_uiPanelAnimator;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        SetShown(true, widgetData);
        m_uiPanelAnimator.PlayShow(immediate);
    }

    public override void HideWidget(bool immediate = false)
    {
        m_uiPanelAnimator.PlayHide(immediate);
        SetShown(false, null);
    }
}

public class UiAnimatedWidget<T> : UiAnimatedWidget where T : UIPanelData
{
    public override Type RequiredPanelDataType => typeof(T);

    /// <summary>Stays readable while the widget goes.</summary>
    protected T? Data { get; private set; }

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        Data = (T?)widgetData;
    }
}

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
        Data = (T?)widgetData;
    }
}
