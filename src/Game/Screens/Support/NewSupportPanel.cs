using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Where players find help. Without any address there is none, and the settings don't offer it.</summary>
public sealed class SupportConfig
{
    public string HelpCenterAddress { get; set; } = "";
    public string Mailbox { get; set; } = "";

    public bool HasAny => HelpCenterAddress != "" || Mailbox != "";
}

/// <summary>Leads to answers, and to somebody who answers.</summary>
[Unfinished("the support desk's own screens; its pages and mailbox are used")]
public sealed class NewSupportPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_faqButton = null!, m_supportButton = null!, m_exitButton = null!;

    [Inject] SupportConfig SupportConfig { get; set; } = null!;
    [Inject] GameHost Host { get; set; } = null!;

    /// <summary>By which those who help find the player.</summary>
    internal static string PlayerName => $"Player_ID_{Device.Current.Id}";

    public override void ShowPanel(bool showInstant)
    {
        (m_faqButton.Node.ActiveSelf, m_supportButton.Node.ActiveSelf) = (SupportConfig.HelpCenterAddress != "", SupportConfig.Mailbox != "");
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

    void OpenFAQ() => Open(m_faqButton, SupportConfig.HelpCenterAddress).Forget();

    void OpenSupport() => Open(m_supportButton, $"mailto:{SupportConfig.Mailbox}?subject={Uri.EscapeDataString(PlayerName)}").Forget();

    /// <summary>The button waits, so that it can't open two.</summary>
    async Task Open(UIButtonWidget button, string address)
    {
        button.Interactable = false;
        try
        {
            if (await NetworkExtension.CheckInternetConnectionAsync(DestroyToken) && Host.Platform.Opener.Open(address)) return;
            UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("No internet connection") });
        }
        finally
        {
            button.Interactable = true;
        }
    }
}

sealed class NewSupportPanelTemplate : Template<NewSupportPanel>
{
    protected override Node Build(NewSupportPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("question", Kit.Teal),
            Kit.Title("support.title"),
            Kit.Message(out _, "support.note"),
            Kit.MainButton("support.faq", out _).With(out panel.m_faqButton),
            Kit.PlainButton("support.write", out _).With(out panel.m_supportButton),
            Kit.TextButton("common.close", out var exit).With(out panel.m_exitButton));
        exit.Node.Add(new BackKey(exit));
        return root;
    }
}
