/*
 * Cuts through the editor, and asks for both rights because the text is copied as well as removed.
 */
namespace Halvane;

[TypeDescription("Cut the selection to the clipboard")]
public sealed partial class CutCommand : TextCommand
{
    public override StandardEditCommand? Standard => StandardEditCommand.Cut;

    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit && context.CanCopy;

    public override void Execute(in TextCommandContext context) => context.Editable!.Cut();
}
