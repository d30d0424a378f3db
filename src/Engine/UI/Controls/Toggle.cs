/*
 * Keeps one bool that a primary click or a submit flips through IsOn, which stores and shows it by
 * SetWithoutNotice and then raises the event.
 */
using Zarnock.Engine.Input;

namespace Zarnock.Engine.UI;

/// <summary>A control that is on or off.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    bool m_isOn;

    public event Action<bool>? ValueChanged;

    public bool IsOn
    {
        get => m_isOn;
        set
        {
            if (m_isOn == value) return;
            SetWithoutNotice(value);
            // Comes last, so that a handler already reads the new value from IsOn.
            ValueChanged?.Invoke(value);
        }
    }

    /// <summary>What is seen while the toggle is on.</summary>
    public Graphic? Mark
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled) ShowValue(m_isOn, isInstant: true);
        }
    }

    public void SetWithoutNotice(bool isOn)
    {
        if (m_isOn == isOn) return;
        m_isOn = isOn;
        // While the toggle is disabled only the bool changes; OnEnabled later shows it without a
        // fade.
        if (IsActiveAndEnabled) ShowValue(isOn, isInstant: false);
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Primary) Flip();
    }

    public void OnSubmit(EventData data) => Flip();

    protected virtual void ShowValue(bool isOn, bool isInstant) => Mark?.CrossFadeAlpha(isOn ? 1 : 0, isInstant ? 0 : 0.1f);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue(m_isOn, isInstant: true);
    }

    void Flip()
    {
        // Checked here and not in IsOn, so code can still switch a toggle that the player can't.
        if (IsActiveAndEnabled && CanInteract) IsOn = !m_isOn;
    }
}
