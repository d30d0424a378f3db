using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Something in the columns beside the menu's picture.</summary>
public interface IMenuOfferItem
{
    /// <summary>It has come, gone or changed its size.</summary>
    event Action? OnMenuOfferLayoutChanged;
}

/// <summary>The button of an offer or an event. While it is hidden, the others move up.</summary>
public class MenuOfferItemWidget : UIAnimatedButtonWidget, IMenuOfferItem
{
    public event Action? OnMenuOfferLayoutChanged;

    public MenuOfferItemWidget() => m_buttonAnimator = UIButtonAnimator.Arriving;

    public override void ShowWidget()
    {
        Node.ActiveSelf = true;
        base.ShowWidget();
        RebuildTransforms();
    }

    public override void HideWidget()
    {
        base.HideWidget();
        Node.ActiveSelf = false;
        RebuildTransforms();
    }

    public virtual void RebuildTransforms()
    {
        RecalculateLayout();
        OnMenuOfferLayoutChanged?.Invoke();
    }

    protected override void SwitchState(EUIButtonState state)
    {
        base.SwitchState(state);
        // While it swells, it takes less room than in the end.
        if (state == EUIButtonState.Idle) OnMenuOfferLayoutChanged?.Invoke();
    }
}
