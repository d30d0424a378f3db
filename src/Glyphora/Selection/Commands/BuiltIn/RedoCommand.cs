/*
 * Redoes through the editor, and applies only while there is an undone edit to bring back.
 */
namespace Halvane;

[TypeDescription("Redo the last undone edit")]
public sealed partial class RedoCommand : TextCommand
{
    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit && context.Editable!.CanRedo;

    public override void Execute(in TextCommandContext context) => context.Editable!.Redo();
}
