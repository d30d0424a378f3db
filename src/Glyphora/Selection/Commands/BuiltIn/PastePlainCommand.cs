/*
 * Starts the editor's paste with the plain flag set. It applies only while the editor finds
 * formatting on the clipboard, since otherwise there is none to leave out.
 */
namespace Halvane;

[TypeDescription("Paste the clipboard's plain text without its formatting")]
public sealed partial class PastePlainCommand : TextCommand
{
    public override StandardEditCommand? Standard => StandardEditCommand.PasteAsPlainText;
    public override string DefaultTitle => "Paste as plain text";

    public override bool IsApplicable(in TextCommandContext context) => context.CanEdit && context.Editable!.ClipboardOffersFormatting();

    public override void Execute(in TextCommandContext context) => context.Editable!.DispatchPaste(plain: true);
}
