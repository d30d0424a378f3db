using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class AppStoreUpdatePopupPanelData(UpdateType appUpdateType, string storeUrl) : UIPanelData
{
    public UpdateType AppUpdateType => appUpdateType;
    public string StoreUrl => storeUrl;
}

/// <summary>Leads to the newest version, and stays while the player is there.</summary>
public sealed class AppStoreUpdatePopupPanel : UiPanelAnimated<AppStoreUpdatePopupPanelData>
{
    /// <summary>Over the loading screen.</summary>
    internal const int LayerOrder = 1010;

    [Wired] internal Glyphora m_titleText = null!, m_descriptionText = null!;
    [Wired] internal Button m_updateButton = null!, m_infoButton = null!, m_notNowButton = null!;

    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    bool IsHard => Data is { AppUpdateType: UpdateType.Hard };
    string Kind => IsHard ? "hard" : "soft";

    public override void ShowPanel(bool showInstant)
    {
        m_updateButton.Clicked += OpenUrl;
        m_infoButton.Clicked += () => UIManager.ShowPanel<StoreUpdateInfoPopupPanel>();
        m_notNowButton.Clicked += NotNowClicked;
        (m_titleText.Text, m_descriptionText.Text) = (Terms.Translate($"update_{Kind}popup_header"), Terms.Translate($"update_{Kind}popup_description"));
        (m_titleText.Color, m_notNowButton.Node.ActiveSelf) = (IsHard ? Kit.Coral : Kit.Ink, !IsHard);
        base.ShowPanel(showInstant);
    }

    void OpenUrl()
    {
        if (Data is not { StoreUrl: { Length: > 0 } url }) return;
        SendAnalyticsEvent(NetworkExtension.CheckInternetConnection() ? "update" : "no_connection");
        GameHost.Current.Platform.Opener.Open(url);
    }

    void NotNowClicked()
    {
        SendAnalyticsEvent("not_now");
        InvokeHidePanel();
    }

    void SendAnalyticsEvent(string action) => Analytics.CustomEvent("client_version_update", new() { ["update_type"] = Kind, ["action"] = action });
}

/// <summary>Tells what becomes of the player's progress.</summary>
public sealed class StoreUpdateInfoPopupPanel : UIPanelAnimated
{
    [Wired] internal Button m_backButton = null!;

    protected override void OnAwake() => m_backButton.Clicked += () => InvokeHidePanel();
}

sealed class AppStoreUpdatePopupPanelTemplate : Template<AppStoreUpdatePopupPanel>
{
    protected override Node Build(AppStoreUpdatePopupPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("restart", Kit.Teal),
            Kit.Text("", 64, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            Kit.Message(out panel.m_descriptionText),
            Kit.MainButton("update_popup_updatebutton", out panel.m_updateButton),
            Kit.PlainButton("update_popup_tooltip_title", out panel.m_infoButton),
            Kit.CloseButton(out panel.m_notNowButton, "update_popup_skipbutton"));
        panel.m_layerOrder = AppStoreUpdatePopupPanel.LayerOrder;
        return root;
    }
}

sealed class StoreUpdateInfoPopupPanelTemplate : Template<StoreUpdateInfoPopupPanel>
{
    protected override Node Build(StoreUpdateInfoPopupPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("info", Kit.Teal),
            Kit.Title("update_popup_tooltip_title"),
            Kit.Message(out _, "update_popup_tooltiptext"),
            Kit.MainButton("Ok", out panel.m_backButton));
        panel.m_backButton.Node.Add(new BackKey(panel.m_backButton));
        panel.m_layerOrder = AppStoreUpdatePopupPanel.LayerOrder;
        return root;
    }
}
