/*
 * Gives up the editor's focus when an edit is cancelled, and listens for that only while it is
 * enabled.
 */
namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Release focus when editing is cancelled")]
public sealed class DefocusOnCancelBehavior : InputBehavior
{
    protected override void OnEnable() => Editable.Cancelled += OnCancelled;
    protected override void OnDisable() => Editable.Cancelled -= OnCancelled;

    void OnCancelled() => Owner?.Defocus();
}
