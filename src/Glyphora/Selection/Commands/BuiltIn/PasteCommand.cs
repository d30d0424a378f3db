/*
 * Starts the editor's paste with formatting allowed. Any content on the clipboard makes it
 * applicable, so a picture without text does too.
 */
namespace Halvane;

[TypeDescription("Paste the clipboard over the selection")]
public sealed partial class PasteCommand : TextCommand
{
    public override StandardEditCommand? Standard => StandardEditCommand.Paste;

    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit && GlyphoraClipboard.HasContent();

    public override void Execute(in TextCommandContext context) => context.Editable!.DispatchPaste(plain: false);
}
