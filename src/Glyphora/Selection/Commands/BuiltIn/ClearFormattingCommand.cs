/*
 * Has the editor remove the styles of the selection; Execute needs an editor, which IsApplicable
 * checks through CanEdit.
 */
namespace Halvane;

[TypeDescription("Remove every style from the selection")]
public sealed partial class ClearFormattingCommand : TextCommand
{
    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit;

    public override void Execute(in TextCommandContext context) => context.Editable!.ClearFormatting();
}
