using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Where players find help in the one country that the support desk does not serve. Without an address, the desk is tried there too.</summary>
public sealed class SupportConfig
{
    public const string CountryWithoutDesk = "RU";

    public string HelpCenterAddress { get; set; } = "";
    public string Mailbox { get; set; } = "";
}

/// <summary>Leads to answers, and to somebody who answers.</summary>
public sealed class NewSupportPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_faqButton = null!, m_supportButton = null!, m_exitButton = null!;

    [Inject] SupportConfig SupportConfig { get; set; } = null!;
    [Inject] GeoData GeoData { get; set; } = null!;
    [Inject] ZendeskInitializer Initializer { get; set; } = null!;
    [Inject] ZendeskDataGenerator DataGenerator { get; set; } = null!;
    [Inject] ISupportChat Chat { get; set; } = null!;
    [Inject] GameHost Host { get; set; } = null!;

    /// <summary>By which those who help find the player.</summary>
    public static string PlayerName => $"Player_ID_{Device.Current.Id}";

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_exitButton.AddListener(ClosePanel);
        m_supportButton.AddListener(OpenSupport);
        m_faqButton.AddListener(OpenFAQ);
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        m_exitButton.RemoveListener(ClosePanel);
        m_supportButton.RemoveListener(OpenSupport);
        m_faqButton.RemoveListener(OpenFAQ);
    }

    void ClosePanel() => InvokeHidePanel();

    void OpenFAQ() => Open(m_faqButton, showHelpCenter: true).Forget();

    void OpenSupport() => Open(m_supportButton, showHelpCenter: false).Forget();

    /// <summary>The button waits, so that it can't open two.</summary>
    async Task Open(UIButtonWidget button, bool showHelpCenter)
    {
        button.Interactable = false;
        try
        {
            if (await NetworkExtension.CheckInternetConnectionAsync(DestroyToken) && await OpenZendesk(showHelpCenter)) return;
            UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("No internet connection") });
        }
        finally
        {
            button.Interactable = true;
        }
    }

    async Task<bool> OpenZendesk(bool showHelpCenter)
    {
        var address = showHelpCenter ? SupportConfig.HelpCenterAddress : SupportConfig.Mailbox;
        if (GeoData.Country == SupportConfig.CountryWithoutDesk && address != "")
            return Host.Platform.Opener.Open(showHelpCenter ? address : $"mailto:{address}?subject={Uri.EscapeDataString(PlayerName)}");

        if (!await Initializer.EnsureInitializedAsync()) return false;
        var fields = DataGenerator.GetConversationFields();
        await (showHelpCenter ? Chat.ShowHelpCenterAsync() : Chat.ShowMessagingAsync());
        await Chat.SetConversationFieldsAsync(fields);
        return true;
    }
}
