/*
 * Undoes through the editor, and applies only while there is an edit to take back.
 */
namespace Halvane;

[TypeDescription("Undo the last edit")]
public sealed partial class UndoCommand : TextCommand
{
    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit && context.Editable!.CanUndo;

    public override void Execute(in TextCommandContext context) => context.Editable!.Undo();
}
