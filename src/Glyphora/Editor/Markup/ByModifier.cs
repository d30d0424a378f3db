/*
 * Matches candidates against its modifier's signature, and passes that modifier's changes on
 * through Changed, listening only while Changed has subscribers.
 */
namespace Halvane;

/// <summary>Markup that stands for a modifier like this one.</summary>
public sealed partial class ByModifier : IMarkupSelector, IModifierChangeSink
{
    [StateProperty(nameof(ApplyModifierChange), Validator = nameof(ValidateModifier), Owned = true)] BaseModifier? modifier;

    Action? changed;

    public event Action? Changed
    {
        // The delegate changes first, so the first subscriber starts the listening and the last to
        // leave ends it.
        add => this.Listen(modifier, (changed += value) is not null);
        remove => this.Listen(modifier, (changed -= value) is not null);
    }

    public int Specificity => 1;

    /// <summary>
    /// Without a modifier nothing matches, not even a null candidate.
    /// </summary>
    public bool Matches(ParseRule rule, BaseModifier? candidate) => modifier?.SignatureMatches(candidate) == true;

    void IModifierChangeSink.MarkModifierChanged(BaseModifier _, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        changed?.Invoke();

    static void ValidateModifier(BaseModifier? candidate) => OwnedModifier.Validate(candidate);

    void ApplyModifierChange(BaseModifier? previous, BaseModifier? current)
    {
        this.Listen(previous, false);
        this.Listen(current, changed is not null);
        changed?.Invoke();
    }
}
