/*
 * Turns the answer of one child selector around, and throws from Matches while there is no child.
 * The child is bound and unbound together with this selector.
 */
namespace Halvane;

[TypeDescription("Not: logical negation of one selector")]
public sealed partial class NotRangeStateSelector : RangeStateSelector
{
    [StateProperty(nameof(ApplyConfigurationChildChange))] RangeStateSelector? selector;

    public override bool Matches(in RangeSignalReader signals) =>
        !(selector ?? throw new InvalidOperationException("Not selector requires a child.")).Matches(signals);

    protected override void OnConfigurationBound() => BindConfigurationChild(selector);
    protected override void OnConfigurationUnbound() => UnbindConfigurationChild(selector);
}
