/*
 * Hands the selected text to the system's share sheet, where the platform supports one, with a
 * screen rectangle to anchor it.
 */
using Zarnock.Engine.UI;

namespace Halvane;

[TypeDescription("Share the selected text through the system share sheet (Android, iOS)")]
public sealed partial class ShareCommand : TextCommand
{
    public override StandardEditCommand? Standard => StandardEditCommand.Share;

    public override bool IsApplicable(in TextCommandContext context) => context.CanCopy && NativeSelectionUI.ShareSupported;

    public override void Execute(in TextCommandContext context)
    {
        // Without a rectangle for the menu, an empty one at the middle of the screen serves as
        // anchor.
        if (!context.Selectable.TryGetContextMenuScreenRect(out var anchor)) anchor = new(UiScreen.PixelSize / 2, default);
        NativeSelectionUI.ShareText(context.Selectable.GetSelectedText(), anchor);
    }
}
