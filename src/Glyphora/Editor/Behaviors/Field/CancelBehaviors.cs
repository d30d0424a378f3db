/*
 * Ends the editing session when an edit is cancelled: one behavior only gives up the focus, the
 * other first puts back the text that the field held when it was focused. Both listen only while
 * they are enabled.
 */
namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Release focus when editing is cancelled")]
public sealed class DefocusOnCancelBehavior : InputBehavior
{
    protected override void OnEnable() => Editable.Cancelled += OnCancelled;
    protected override void OnDisable() => Editable.Cancelled -= OnCancelled;

    void OnCancelled() => Owner?.Defocus();
}

[TypeGroup("Field", 4), TypeDescription("Restore the focused-session text and release focus when editing is cancelled")]
public sealed class RestoreOnCancelBehavior : InputBehavior
{
    string? originalText;

    protected override void OnEnable()
    {
        Editable.Focused += OnFocused;
        Editable.Cancelled += OnCancelled;
        // Enabled in mid-session, it has missed the Focused event, so the text of this moment is
        // what a cancel brings back.
        if (Editable.IsActive) OnFocused();
    }

    protected override void OnDisable()
    {
        Editable.Focused -= OnFocused;
        Editable.Cancelled -= OnCancelled;
        originalText = null;
    }

    void OnFocused() => originalText = Owner?.Text;

    void OnCancelled()
    {
        if (originalText is not null) Editable.SetTextProgrammatic(originalText, reason: EditReasons.Restore);
        Owner?.Defocus();
    }
}
