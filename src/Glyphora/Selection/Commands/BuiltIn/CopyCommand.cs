/*
 * Copies through the selectable itself rather than an editor, so a text that can't be edited will
 * do.
 */
namespace Halvane;

[TypeDescription("Copy the selection to the clipboard")]
public sealed partial class CopyCommand : TextCommand
{
    public override StandardEditCommand? Standard => StandardEditCommand.Copy;

    public override bool IsApplicable(in TextCommandContext context) => context.CanCopy;

    public override void Execute(in TextCommandContext context) => context.Selectable.CopyToClipboard();
}
