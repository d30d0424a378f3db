using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

public sealed record SupportMessage(string Text, bool IsPlayers);

public sealed class SupportMessagesPanelData : UIPanelData
{
    public required IReadOnlyList<SupportMessage> Messages { get; init; }

    /// <summary>Gives what the conversation has grown by, the message itself first; nothing when it did not arrive.</summary>
    public required Func<string, Task<IReadOnlyList<SupportMessage>>> Send { get; init; }
}

/// <summary>The player's conversation with the support desk.</summary>
public sealed class SupportMessagesPanel : UiPanelAnimated<SupportMessagesPanelData>, IGameplayPauseElement
{
    /// <summary>What has been written and not sent: it is still there after a look at the level that it is about.</summary>
    const string DraftKey = "support_draft";

    [Wired] internal ScrollRect m_list = null!;
    [Wired] internal TextField m_field = null!;
    [Wired] internal Button m_sendButton = null!, m_closeButton = null!;

    bool m_isSending;

    bool CanSend => !m_isSending && !string.IsNullOrWhiteSpace(m_field.Text);

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        m_sendButton.Clicked += () => Send().Forget();
        m_field.Submitted += m_sendButton.Click;
        m_field.Changed += text =>
        {
            Preferences.SetString(DraftKey, text);
            m_sendButton.IsInteractable = CanSend;
        };
        m_field.Text = Preferences.GetString(DraftKey);
        m_sendButton.IsInteractable = CanSend;
        Add([new(Terms.Translate("support.greeting"), IsPlayers: false), .. Data?.Messages ?? []]).Forget();
        m_field.Select();
        base.ShowPanel(showInstant);
    }

    /// <summary>What was written stays in the field until it has arrived.</summary>
    async Task Send()
    {
        if (Data is null) return;
        (m_isSending, m_sendButton.IsInteractable) = (true, false);
        var news = await Data.Send(m_field.Text.Trim());
        if (news.Count == 0) UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("support.not_sent") });
        else Preferences.Delete(DraftKey);
        if (IsDestroyed) return;
        if (news.Count > 0) m_field.Text = "";
        m_isSending = false;
        m_sendButton.IsInteractable = CanSend;
        m_field.Select();
        await Add(news);
    }

    async Task Add(IEnumerable<SupportMessage> messages)
    {
        m_list.Content!.Node.Add(messages.Select(SupportMessagesPanelTemplate.Bubble));
        // They have their heights when they are drawn.
        await Wait.EndOfFrame(DestroyToken);
        await Wait.NextFrame(DestroyToken);
        m_list.VerticalPosition = 0;
    }
}
