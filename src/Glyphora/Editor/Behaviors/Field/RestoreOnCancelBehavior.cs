namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Restore the focused-session text and release focus when editing is cancelled")]
public sealed class RestoreOnCancelBehavior : InputBehavior
{
    string? originalText;

    /// <summary>The session that the text is from: a behavior that only starts anew in its course keeps it.</summary>
    int session = -1;

    protected override void OnEnable()
    {
        Editable.Focused += OnFocused;
        Editable.Cancelled += OnCancelled;
        if (Editable.IsActive && session != Editable.EditingSession) OnFocused();
    }

    protected override void OnDisable()
    {
        Editable.Focused -= OnFocused;
        Editable.Cancelled -= OnCancelled;
    }

    void OnFocused() => (originalText, session) = (Owner?.Text, Owner?.EditingSession ?? -1);

    void OnCancelled()
    {
        if (originalText is not null) Owner?.SetTextProgrammatic(originalText, reason: EditReasons.Restore);
        Owner?.Defocus();
    }
}
