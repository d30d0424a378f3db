/*
 * Turns the caret's context into an on/off signal for one style. Attaching and each change of
 * context lead to Dispatch, which asks the editable for the state and raises the event only if it
 * differs from the last one told.
 */
namespace Halvane;

[TypeDescription("Style state: fires a bool when the configured style turns on/off at the caret")]
public sealed partial class StyleStateHandler : CaretContextHandler, IModifierChangeSink
{
    /// <summary>Any modifier of the style's type.</summary>
    [StateProperty(nameof(ApplyStyleChange), Validator = nameof(ValidateStyle), Owned = true)] BaseModifier? style;

    /// <summary>
    /// Null after attaching, so the first answer is told even if it is false.
    /// </summary>
    bool? lastState;

    /// <summary>With whether what is typed next has the style. Raised once at the start too.</summary>
    public event Action<bool>? Changed;

    public override void OnContextChanged(in CaretContext context) => Dispatch(context.Editable);

    void IModifierChangeSink.MarkModifierChanged(BaseModifier _, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        NotifyStructureChanged();

    protected internal override void SetOwner(CaretContextBehavior? owner)
    {
        // Checked before the base call: if the check throws, the owner is still the old one.
        if (owner is not null) ValidateStyle(style);
        base.SetOwner(owner);
        this.Listen(style, HasOwner);
    }

    protected override void OnAttach(GlyphoraEditable editable)
    {
        lastState = null;
        Dispatch(editable);
    }

    static void ValidateStyle(BaseModifier? candidate) => OwnedModifier.Validate(candidate);

    void ApplyStyleChange(BaseModifier? previous, BaseModifier? current)
    {
        this.Listen(previous, false);
        this.Listen(current, HasOwner);
        NotifyStructureChanged();
    }

    void Dispatch(GlyphoraEditable editable)
    {
        var state = editable.IsStyleActive(style);
        if (style is null || state == lastState) return;
        // Stored before the event, so a subscriber that causes another dispatch with the same
        // state isn't told twice.
        lastState = state;
        Changed?.Invoke(state);
    }
}
