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

    public override void ShowWidget()
    {
        base.ShowWidget();
        Node.ActiveSelf = true;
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
}
