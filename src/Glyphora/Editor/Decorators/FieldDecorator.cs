namespace Halvane;

/// <summary>What the things around a field depend on. A field in which something is being composed isn't empty, nor is one with the marker of a list item.</summary>
public readonly record struct FieldState(bool IsEmpty, bool IsFocused, bool IsComposing, LengthLimit LengthLimit, ValidationState Validation);

/// <summary>Drives a text beside the field, such as its label. That text is the scene's: a decorator makes nothing, and leaves it as it found it.</summary>
[TypeMenuSuffix("Decorator")]
public abstract class FieldDecorator : InputBehavior
{
    public bool IsAttached => IsEnabled;

    /// <summary>While the decorator detaches: the field is only switched off, and still shows what was written in it.</summary>
    private protected bool IsLeftWithText => !Editable.IsActiveAndEnabled && !ShowsNothing(Editable);

    static bool ShowsNothing(GlyphoraEditable editor) => editor.CharCount == 0 && editor.Document.FindItemAt(0) is null;

    protected virtual void OnAttach() { }
    protected virtual void OnDetach() { }

    /// <summary>Called at the start and whenever the state may be another.</summary>
    protected abstract void OnFieldState(in FieldState state);

    /// <summary>Called in each frame between <see cref="RequestTick"/> and <see cref="StopTick"/>.</summary>
    protected virtual void OnTick(float deltaTime) { }

    protected void RequestTick()
    {
        StopTick();
        Editable.FrameTicked += OnTick;
    }

    protected void StopTick() => Editable.FrameTicked -= OnTick;

    protected sealed override void OnEnable()
    {
        OnAttach();
        Editable.TextChanged += Dispatch;
        Editable.Focused += Dispatch;
        Editable.Defocused += OnEditingEnded;
        Editable.ValidationChanged += OnValidationChanged;
        Dispatch();
    }

    protected sealed override void OnDisable()
    {
        Editable.TextChanged -= Dispatch;
        Editable.Focused -= Dispatch;
        Editable.Defocused -= OnEditingEnded;
        Editable.ValidationChanged -= OnValidationChanged;
        StopTick();
        OnDetach();
    }

    void OnEditingEnded(EditingEndReason reason) => Dispatch();
    void OnValidationChanged(ValidationState validation) => Dispatch();

    void Dispatch()
    {
        // A handler before this one may have disabled the editor.
        if (Owner is { } editor)
            OnFieldState(new(!editor.IsComposing && ShowsNothing(editor), editor.IsActive, editor.IsComposing, editor.LengthLimit, editor.Validation));
    }
}
