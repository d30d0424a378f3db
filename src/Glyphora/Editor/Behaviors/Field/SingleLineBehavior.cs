namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Single-line: Enter submits, newlines are stripped (form field)")]
public partial class SingleLineBehavior : InputBehavior
{
    [StateProperty(nameof(NotifyChanged))] bool keepFocusOnSubmit;

    protected override void OnEnable()
    {
        Editable.SuppressNewlines();
        Editable.Submitted += OnSubmit;
    }

    protected override void OnDisable()
    {
        Editable.Submitted -= OnSubmit;
        Editable.ReleaseNewlineSuppression();
    }

    void OnSubmit(string text)
    {
        if (!keepFocusOnSubmit) Owner?.RequestDefocusAfterSubmit();
    }
}
