/*
 * Selects the whole text and leaves the menu open. It no longer applies once the selection is as
 * long as the text, nor to an empty text, where 0 < 0 is false.
 */
namespace Halvane;

[TypeDescription("Select the whole text")]
public sealed partial class SelectAllCommand : TextCommand
{
    public override StandardEditCommand? Standard => StandardEditCommand.SelectAll;
    public override bool KeepsMenu => true;

    public override bool IsApplicable(in TextCommandContext context) => context.Selectable.Selection.Length < context.Selectable.CodepointCount;

    public override void Execute(in TextCommandContext context) => context.Selectable.SelectAll();
}
