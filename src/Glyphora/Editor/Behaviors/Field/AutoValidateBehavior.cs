namespace Halvane;

public enum AutoValidateMode
{
    OnValueChanged,
    OnUnfocus,
    OnSubmit,

    /// <summary>After each change, and once at the start.</summary>
    Always,
}

[TypeGroup("Validation", 1), TypeDescription("Re-run validators automatically (on change, blur, or submit) to drive the error state")]
public sealed partial class AutoValidateBehavior : InputBehavior
{
    [StateProperty(nameof(NotifyChanged))] AutoValidateMode mode = AutoValidateMode.OnUnfocus;

    /// <summary>Asks the editor's validators in turn. The first that has an objection decides.</summary>
    public void Validate()
    {
        if (Owner is not { } editor) return;
        var validators = new List<InputValidatorBase>();
        editor.GetBehaviors(validators);
        editor.SetValidation(validators.Select(validator => validator.Validate(editor.PlainText)).FirstOrDefault(state => !state.IsValid));
    }

    protected override void OnEnable()
    {
        if (mode is AutoValidateMode.OnUnfocus) Editable.Defocused += OnDefocused;
        else if (mode is AutoValidateMode.OnSubmit) Editable.Submitted += OnValue;
        else Editable.ValueChanged += OnValue;
        if (mode is AutoValidateMode.Always) Editable.FrameTicked += InitialValidate;
    }

    protected override void OnDisable()
    {
        Editable.Defocused -= OnDefocused;
        Editable.Submitted -= OnValue;
        Editable.ValueChanged -= OnValue;
        Editable.FrameTicked -= InitialValidate;
    }

    void OnDefocused(EditingEndReason reason) => Validate();
    void OnValue(string text) => Validate();

    void InitialValidate(float deltaTime)
    {
        Owner?.FrameTicked -= InitialValidate;
        Validate();
    }
}
