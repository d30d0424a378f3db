/*
 * Switches a style of the editor on or off for the selection and shows in the menu whether it is
 * on. The work is left to the style source, which also supplies the default title. While the
 * command is observed, changes of that source are passed on as its own, and ApplyStyleChange moves
 * the subscription when another source is set.
 */
namespace Halvane;

[TypeDescription("Toggle one of the field's styles on the selection (bold by default)")]
public sealed partial class ToggleStyleCommand : TextCommand
{
    /// <summary>Looked for among the styles that the field has.</summary>
    [StateProperty(nameof(ApplyStyleChange), Owned = true)] IFormatStyleSource? style;

    public ToggleStyleCommand() => Style = new ReferencedStyle { Modifier = new BoldModifier() };

    public ToggleStyleCommand(string? title, IFormatStyleSource style) : base(title) => Style = style ?? throw new ArgumentNullException(nameof(style));

    public override string DefaultTitle => style?.Label ?? base.DefaultTitle;

    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit && style?.CanToggle(context.Editable!) == true;

    public override bool IsActive(in TextCommandContext context) => context.Editable is { } editable && style?.IsActive(editable) == true;

    public override void Execute(in TextCommandContext context) => style?.Toggle(context.Editable!);

    /// <summary>
    /// A command without a style matches none, not even another without one.
    /// </summary>
    public override bool Matches(TextCommand? command) => command is ToggleStyleCommand { style: { } other } && style?.Matches(other) == true;

    protected override void ObserveNested(bool observe)
    {
        base.ObserveNested(observe);
        if (observe) style?.Changed += RaiseNestedChanged;
        else style?.Changed -= RaiseNestedChanged;
    }

    void ApplyStyleChange(IFormatStyleSource? previous, IFormatStyleSource? current)
    {
        // Unobserved, the command holds no subscription; ObserveNested adds it later, and adding
        // it here as well would raise each change twice.
        if (IsNestedObserved)
        {
            previous?.Changed -= RaiseNestedChanged;
            current?.Changed += RaiseNestedChanged;
        }
        PublishStateChange(Members.Style);
    }
}
