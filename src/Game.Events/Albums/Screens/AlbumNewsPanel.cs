using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <param name="message">Asked for when the player sees it: until then they may win cards, or change the language.</param>
/// <param name="read">Called when they close it. Who ends the game before that is told again.</param>
public sealed class AlbumNewsPanelData(Func<string> message, Action read) : UIPanelData
{
    public string Message => message();
    public Action Read => read;
}

/// <summary>Something about the album, with the way there.</summary>
public sealed class AlbumNewsPanel : StackablePanelWithData<AlbumNewsPanelData>
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_openButton = null!;
    [Wired] internal Glyphora m_titleText = null!, m_messageText = null!;
    [Wired] internal AlbumProgressBarWidget m_cards = null!;
    [Wired] internal EventTimerWidget m_timer = null!;

    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] AlbumDataModel Model { get; set; } = null!;
    [Inject] AlbumEventPanelUxFlowController PanelFlow { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_titleText.SetText(Remote.GetCurrentAlbumLocalizedName());
        m_messageText.SetText(Data!.Message);
        if (Events.GetEventByName(AlbumModuleConstants.EventName) is { } run) m_timer.Initialize(run);
        m_cards.SetProgress(Model.GetCollectedCardsCount(), Remote.GetCurrentAlbumSettings()?.GetAllCardsCount() ?? 0);
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel(EStackablePanelCloseAction.Close));
        Subscribe(m_openButton.EventButtonClick, _ =>
        {
            OnClosePanel(EStackablePanelCloseAction.Play);
            PanelFlow.ShowEventPanel();
        });
    }

    protected override void OnClosePanel(EStackablePanelCloseAction action)
    {
        Data!.Read();
        base.OnClosePanel(action);
    }
}

sealed class AlbumNewsPanelTemplate : Template<AlbumNewsPanel>
{
    protected override Node Build(AlbumNewsPanel panel) =>
        AlbumKit.Popup(panel, out panel.m_titleText, out panel.m_cards, out panel.m_messageText, "album.open", out panel.m_openButton, out panel.m_closeButton,
            EventKit.Timer(UiRect.Box(100, 50), out panel.m_timer));
}
