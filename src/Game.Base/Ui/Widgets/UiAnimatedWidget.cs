/*
 * Hands showing and hiding to a panel animator, while IsShowed follows the calls and not the end
 * of the movement; the generic variant also keeps the data as T.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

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
        // The hide begins while BaseData is still set; the next line clears it.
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
        // Null passes the cast, but data of another class throws after the widget has already been
        // shown.
        Data = (T?)widgetData;
    }
}
