/*
 * Matches a rule by its identity, ignoring case, and reports a new identity through Changed.
 */
namespace Halvane;

/// <summary>The markup of one rule.</summary>
public sealed partial class ByRule : IMarkupSelector
{
    /// <summary>Like "tag:b" or "marker:**".</summary>
    [StateProperty(nameof(NotifyChanged))] string? identity;

    public event Action? Changed;

    public int Specificity => 2;

    /// <summary>
    /// A null or empty identity matches nothing.
    /// </summary>
    public bool Matches(ParseRule rule, BaseModifier? modifier) => !string.IsNullOrEmpty(identity) && identity.EqualsIgnoreCase(rule.Identity);

    void NotifyChanged() => Changed?.Invoke();
}
