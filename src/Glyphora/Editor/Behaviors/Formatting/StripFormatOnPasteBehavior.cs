/*
 * On a paste, takes the styles that match one modifier off the edit's annotations and leaves its
 * text alone. The modifier is listened to only while a change sink is attached, and a change of it
 * or inside it is reported as structural.
 */
namespace Halvane;

[TypeGroup("Formatting", 1), TypeDescription("Drop one format from pasted content, keeping the text")]
public sealed partial class StripFormatOnPasteBehavior : EditBehavior, IModifierChangeSink
{
    /// <summary>Any modifier of the style's type.</summary>
    [StateProperty(nameof(ApplyFormatChange), Validator = nameof(ValidateFormat), Owned = true)] BaseModifier? format;

    void IModifierChangeSink.MarkModifierChanged(BaseModifier _, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        NotifyStructureChanged(Members.Format);

    protected override void Filter(ref InputEdit edit)
    {
        if (edit.Reason is EditReasons.Paste) edit.RemoveFormatting(format);
    }

    protected override void ValidateChangeSink(IInputBehaviorChangeSink? sink)
    {
        // Without a sink there is nothing to check, so detaching is never refused because of the
        // modifier.
        if (sink is not null) ValidateFormat(format);
    }

    protected override void OnChangeSinkChanged(IInputBehaviorChangeSink? previous, IInputBehaviorChangeSink? current) => this.Listen(format, HasChangeSink);

    static void ValidateFormat(BaseModifier? candidate) => OwnedModifier.Validate(candidate);

    void ApplyFormatChange(BaseModifier? previous, BaseModifier? current)
    {
        this.Listen(previous, false);
        // Without a sink the new modifier is only stored; OnChangeSinkChanged begins to listen
        // once one is attached.
        this.Listen(current, HasChangeSink);
        NotifyStructureChanged(Members.Format);
    }
}
