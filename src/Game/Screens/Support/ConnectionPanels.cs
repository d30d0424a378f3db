using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

public sealed class BaseConnectionPanelData : UIPanelData
{
    public bool WithCloseButton { get; init; }
    /// <summary>The levels that could not be fetched, if it was about any.</summary>
    public string? BundleId { get; init; }
}

/// <summary>Tells that something could not be reached.</summary>
public abstract class BaseConnectionPanel : UiPanelAnimated<BaseConnectionPanelData>
{
    [Wired] internal UIButtonWidget m_closeButton = null!;

    [Inject] protected AnalyticsProvider Analytics { get; private set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.Node.ActiveSelf = Data is { WithCloseButton: true };
        m_closeButton.AddListener(OnClosePanel);
        m_closeButton.ShowWidget();
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_closeButton.RemoveListener(OnClosePanel);
        m_closeButton.HideWidget();
        base.HidePanel(hideInstant);
    }

    protected void OnClosePanel() => InvokeHidePanel();
}

/// <summary>Kept for its name: players meet the <see cref="ErrorConnectionPopupPanel"/>.</summary>
public sealed class ConnectionProblemPopupPanel : BaseConnectionPanel
{
    [Wired] internal UIButtonWidget m_okButton = null!;
    [Wired] internal Glyphora m_titleText = null!, m_descriptionText = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_okButton.AddListener(OnClosePanel);
        m_titleText.SetText(Terms.Translate("popup_noconnection_header"));
        m_descriptionText.SetText(Terms.Translate("popup_noconnection_description"));
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_okButton.RemoveListener(OnClosePanel);
        base.HidePanel(hideInstant);
    }
}

/// <summary>The server did not give what was asked for.</summary>
public sealed class ErrorConnectionPopupPanel : BaseConnectionPanel
{
    public override void ShowPanel(bool showInstant)
    {
        Report("bad_connection_pop_up_open");
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        Report("bad_connection_pop_up_close");
        base.HidePanel(hideInstant);
    }

    void Report(string eventName) => Analytics.CustomEvent(eventName, new() { ["server_bundle"] = Data?.BundleId });
}

/// <summary>Kept for its name: players meet the <see cref="ErrorConnectionPopupPanel"/>.</summary>
public sealed class NoConnectionPopupPanel : BaseConnectionPanel;

sealed class ConnectionProblemPopupPanelTemplate : Template<ConnectionProblemPopupPanel>
{
    protected override Node Build(ConnectionProblemPopupPanel panel) => Kit.BadgePopup(panel, Kit.Badge("globe", Kit.Blue),
        Kit.Text("", 64, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)),
        Kit.Message(out panel.m_descriptionText),
        ConnectionPopup.Ok().With(out panel.m_okButton),
        Kit.TextButton("common.close", out _).With(out panel.m_closeButton));
}

sealed class ErrorConnectionPopupPanelTemplate : Template<ErrorConnectionPopupPanel>
{
    protected override Node Build(ErrorConnectionPopupPanel panel) => ConnectionPopup.Build(panel, "connection.error", "connection.error_note");
}

sealed class NoConnectionPopupPanelTemplate : Template<NoConnectionPopupPanel>
{
    protected override Node Build(NoConnectionPopupPanel panel) => ConnectionPopup.Build(panel, "popup_noconnection_header", "popup_noconnection_description");
}

static class ConnectionPopup
{
    public static Node Build(BaseConnectionPanel panel, string title, string note) => Kit.BadgePopup(panel, Kit.Badge("globe", Kit.Blue),
        Kit.Title(title),
        Kit.Message(out _, note),
        Ok().With(out panel.m_closeButton));

    public static Node Ok()
    {
        var ok = Kit.MainButton("Ok", out var button);
        ok.Add(new BackKey(button));
        return ok;
    }
}
