/*
 * Guards showing and hiding with IsShown, so that InternalShow and InternalHide take turns, and
 * hides a shown widget when it is disposed.
 */
namespace Zarnock.Game.Ui.Widgets;

/// <summary>A widget that is shown and hidden with its panel.</summary>
public abstract class UIPanelWidget : UIWidget
{
    public bool IsShown { get; private set; }

    public void Show()
    {
        if (IsShown) return;
        // Set before the hook, so that a Show called from within InternalShow returns at once.
        IsShown = true;
        InternalShow();
    }

    public void Hide()
    {
        if (!IsShown) return;
        IsShown = false;
        InternalHide();
    }

    protected virtual void InternalShow() { }

    protected virtual void InternalHide() { }

    protected override void InternalDeinitialization() => Hide();
}
