namespace Halvane;

/// <summary>Picks markup by its rule or by what it does.</summary>
[StateHierarchy]
public interface IMarkupSelector
{
    /// <summary>It picks other markup now.</summary>
    event Action? Changed;

    /// <summary>Of several that match, the most specific wins.</summary>
    int Specificity { get; }

    bool Matches(ParseRule rule, BaseModifier? modifier);
}

public sealed class AnyMarkup : IMarkupSelector
{
    public event Action? Changed { add { } remove { } }

    public int Specificity => 0;

    public bool Matches(ParseRule rule, BaseModifier? modifier) => true;
}

/// <summary>Markup that stands for a modifier like this one.</summary>
public sealed partial class ByModifier : IMarkupSelector, IModifierChangeSink
{
    [StateProperty(nameof(ApplyModifierChange), Validator = nameof(ValidateModifier), Owned = true)] BaseModifier? modifier;

    Action? changed;

    public event Action? Changed
    {
        add => this.Listen(modifier, (changed += value) is not null);
        remove => this.Listen(modifier, (changed -= value) is not null);
    }

    public int Specificity => 1;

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

/// <summary>The markup of one rule.</summary>
public sealed partial class ByRule : IMarkupSelector
{
    /// <summary>Like "tag:b" or "marker:**".</summary>
    [StateProperty(nameof(NotifyChanged))] string? identity;

    public event Action? Changed;

    public int Specificity => 2;

    public bool Matches(ParseRule rule, BaseModifier? modifier) => !string.IsNullOrEmpty(identity) && identity.EqualsIgnoreCase(rule.Identity);

    void NotifyChanged() => Changed?.Invoke();
}
