using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

/// <summary>A control to press. It presses when the pointer comes up over it, or when Enter is hit while it is selected.</summary>
public sealed class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    public event Action? Clicked;

    public void ClearClicked() => Clicked = null;

    /// <summary>As if the player had pressed.</summary>
    public void Click()
    {
        if (IsActiveAndEnabled && CanInteract) Clicked?.Invoke();
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Primary) Click();
    }

    public void OnSubmit(EventData data) => Click();

    protected override void OnDestroyed()
    {
        ClearClicked();
        base.OnDestroyed();
    }
}
