/*
 * Shows the hard or soft update popup, and the info popup that can be opened from it. The kind in
 * the panel's data selects the texts, the title colour and whether the player may decline. The
 * update button opens the store and leaves the popup up, so a hard update can't be passed by
 * pressing it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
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

    /// <summary>
    /// Missing data counts as soft, which leaves the player a way out.
    /// </summary>
    bool IsHard => Data is { AppUpdateType: UpdateType.Hard };
    /// <summary>
    /// Part of the translation keys as well as the analytics value: "hard" gives
    /// "update_hardpopup_header". Changing the word breaks both.
    /// </summary>
    string Kind => IsHard ? "hard" : "soft";

    public override void ShowPanel(bool showInstant)
    {
        m_updateButton.Clicked += OpenUrl;
        m_infoButton.Clicked += () => UIManager.ShowPanel<StoreUpdateInfoPopupPanel>();
        m_notNowButton.Clicked += NotNowClicked;
        (m_titleText.Text, m_descriptionText.Text) = (Terms.Translate($"update_{Kind}popup_header"), Terms.Translate($"update_{Kind}popup_description"));
        (m_titleText.Color, m_notNowButton.Node.ActiveSelf) = (IsHard ? Kit.CoralInk : Kit.Ink, !IsHard);
        base.ShowPanel(showInstant);
    }

    void OpenUrl()
    {
        // Without a store address the click does nothing and sends no event.
        if (Data is not { StoreUrl: { Length: > 0 } url }) return;
        // The connection decides only which action is reported; the address is opened either way.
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

    /// <summary>
    /// Hides just this popup; the update popup that opened it is not touched.
    /// </summary>
    protected override void OnAwake() => m_backButton.Clicked += () => InvokeHidePanel();
}
