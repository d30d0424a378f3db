namespace Halvane;

/// <summary>
/// When the text of a user is judged. That of a program follows as soon as there is something to take back: the field that it empties is as new, and
/// another text is judged at once.
/// </summary>
public enum AutoValidateMode
{
    OnValueChanged,

    /// <summary>Also when Enter submits it: by the time that the field is left, a handler may have emptied it.</summary>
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
        if (mode is AutoValidateMode.OnUnfocus or AutoValidateMode.OnSubmit) Editable.Submitting += Validate;
        else Editable.ValueChanged += OnValue;
        if (mode is AutoValidateMode.Always) Editable.FrameTicked += InitialValidate;
        Editable.DocumentChanged += OnDocumentChanged;
        // A form may be reset while a page of it is hidden.
        if (!Editable.IsActive) FollowProgram();
    }

    protected override void OnDisable()
    {
        Editable.Defocused -= OnDefocused;
        Editable.Submitting -= Validate;
        Editable.ValueChanged -= OnValue;
        Editable.FrameTicked -= InitialValidate;
        Editable.DocumentChanged -= OnDocumentChanged;
    }

    void OnDefocused(EditingEndReason reason)
    {
        if (reason is not EditingEndReason.Committed) Validate();
    }

    void OnValue(string text)
    {
        if (mode is AutoValidateMode.Always || !IsOfProgram(Editable.frame.ToldReason)) Validate();
    }

    void OnDocumentChanged(string reason)
    {
        if (!Editable.IsActive || IsOfProgram(reason)) FollowProgram();
    }

    static bool IsOfProgram(string? reason) => !EditReasons.IsInput(reason) && reason is not EditReasons.Style;

    void FollowProgram()
    {
        if (Editable.IsValidationCurrent) return;
        if (Editable.PlainText.CodepointCount == 0) Editable.SetValidation(default);
        else Validate();
    }

    void InitialValidate(float deltaTime)
    {
        Owner?.FrameTicked -= InitialValidate;
        Validate();
    }
}
