using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.LocalServices;

/// <summary>A desktop has no common way to send something to others: it is copied, to be pasted wherever the player likes.</summary>
sealed class ClipboardShareSheet(GameHost host, UIManager uiManager) : IShareSheet
{
    public void Share(SharedContent content)
    {
        var picture = File.ReadAllBytes(content.PicturePath);
        // The text leads to the link by a colon.
        var text = content.Link == "" ? $"{content.Text.TrimEnd(':').TrimEnd()}." : $"{content.Text} {content.Link}";
        host.Platform.Clipboard.Set(new ClipboardOffer("image/png", () => picture), ClipboardOffer.Plain(text));
        uiManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("share.copied") });
    }
}
