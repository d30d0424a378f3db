/*
 * Runs the support conversation on tickets with the tag "messaging". ShowMessagingAsync finds the
 * open ticket and gives the panel its messages along with Send. Send writes a new text into that
 * ticket, or into a new one if none is open, and returns what the panel has to add. The desk works
 * on files, so it is called through Background.Run.
 */
using Newtonsoft.Json.Linq;
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

/// <summary>Shows the desk's screens in the game's own look. The conversation is a ticket of the <see cref="LocalSupportDesk"/>, and the player is told where it lies.</summary>
sealed class LocalSupportChat(LocalSupportDesk desk, UIManager uiManager) : ISupportChat
{
    const string Tag = "messaging";

    /// <summary>
    /// Sent along with each message; SetConversationFieldsAsync replaces them as a whole.
    /// </summary>
    IReadOnlyDictionary<string, object> m_fields = new Dictionary<string, object>();

    public bool IsInitialized { get; private set; }

    public async Task<SupportChatResult> InitializeAsync(SupportChatOptions options)
    {
        await Wait.NextFrame();
        IsInitialized = options.ChannelId != "";
        return new(IsInitialized, IsInitialized ? "Success" : "InvalidChannel");
    }

    public Task ShowHelpCenterAsync() => uiManager.ShowPanelType<HelpCenterPanel>();

    public async Task ShowMessagingAsync()
    {
        var ticket = await Background.Run(() => desk.FindOpen(Tag));
        await uiManager.ShowPanelType<SupportMessagesPanel>(new SupportMessagesPanelData { Messages = MessagesOf(ticket), Send = Send });
    }

    public async Task SetConversationFieldsAsync(IReadOnlyDictionary<string, object> fields)
    {
        m_fields = fields;
        await Wait.NextFrame();
    }

    async Task<IReadOnlyList<SupportMessage>> Send(string text)
    {
        var change = new JObject
        {
            ["subject"] = NewSupportPanel.PlayerName,
            ["comment"] = new JObject { ["body"] = text },
            ["tags"] = new JArray(Tag),
            ["custom_fields"] = new JArray(m_fields.Select(field => new JObject { ["id"] = field.Key, ["value"] = field.Value.ToString() })),
        };
        try
        {
            var messages = MessagesOf(await Background.Run(() => desk.Write(desk.FindOpen(Tag), change)));
            // From the player's newest message on. After the first one that is the message and the
            // note on where the ticket lies; after later ones it is the message alone, as the note
            // keeps to index 1.
            return messages[messages.FindLastIndex(message => message.IsPlayers)..];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(new(LogSeverity.Warning, $"A message can't be kept: {e.Message}", e));
            return [];
        }
    }

    static List<SupportMessage> MessagesOf(JObject? ticket)
    {
        // No ticket yet, or one without comments, gives an empty list. Past this line there is at
        // least one message, which the insertion at index 1 needs.
        if (ticket?["comments"] is not JArray { Count: > 0 } comments) return [];
        List<SupportMessage> messages = [.. comments.Select(comment => new SupportMessage((string?)comment["body"] ?? "", IsPlayers: (bool?)comment["by_agent"] != true))];
        messages.Insert(1, new(Terms.Translate("support.kept_here", LocalSupportDesk.FolderOf((int)ticket["id"]!)), IsPlayers: false));
        return messages;
    }
}
