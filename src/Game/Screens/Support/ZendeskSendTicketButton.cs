using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Screens;

/// <summary>Sends the player's data to the support desk, for those whom the desk has told where to press. One ticket is enough.</summary>
public sealed class ZendeskSendTicketButton : Component
{
    [Wired] internal Button m_button = null!;

    bool m_isFirstSendFile = true;

    [Inject] ZendeskDataGenerator DataGenerator { get; set; } = null!;
    [Inject] ZendeskUtils ZendeskUtils { get; set; } = null!;

    protected override void OnEnabled() => m_button.Clicked += StartSendFile;
    protected override void OnDisabled() => m_button.Clicked -= StartSendFile;

    void StartSendFile()
    {
        if (!m_isFirstSendFile) return;
        m_isFirstSendFile = false;
        SendFileInTicket().Forget();
    }

    async Task SendFileInTicket()
    {
        var (player, ticket) = (NewSupportPanel.PlayerName, 0);
        // The log goes with it, and is not written meanwhile.
        ProjectDebug.StopStream();
        try
        {
            var attachments = DataGenerator.CreateAttachmentsFiles(sendGbSnapshot: true);
            ticket = await ZendeskUtils.SendTicketWithFiles(player, player, "playerdata", DataGenerator.GetInvisibleCustomFields(), attachments);
        }
        finally
        {
            ProjectDebug.StartStream();
            m_isFirstSendFile = ticket == 0;
        }
    }
}
