using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>The season is over: says how much of the album was found, and puts it away.</summary>
public sealed class AlbumFinishPanel : BaseEventFinishPanel
{
    [Wired] internal Glyphora m_messageText = null!;
    [Wired] internal AlbumProgressBarWidget m_cards = null!;

    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;
    [Inject] AlbumDataModel Model { get; set; } = null!;
    [Inject] EventStartProcessor StartProcessor { get; set; } = null!;

    protected override void InitializePanel()
    {
        var (found, all) = (Model.GetCollectedCardsCount(), Remote.GetCurrentAlbumSettings()?.GetAllCardsCount() ?? 0);
        if (Remote.GetCurrentAlbumLocalizedName() is { Length: > 0 } name) m_titleText!.SetText(name);
        m_cards.SetProgress(found, all);
        m_messageText.SetText(Terms.Translate("album.closed", found, all));
        base.InitializePanel();
    }

    /// <summary>The next season begins in the menu that is there.</summary>
    protected override void OnCloseClick()
    {
        base.OnCloseClick();
        StartProcessor.TryStartEvents();
    }
}

sealed class AlbumFinishPanelTemplate : Template<AlbumFinishPanel>
{
    protected override Node Build(AlbumFinishPanel panel) => Kit.Popup(panel,
        Kit.Text("", 60, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine(),
        AlbumKit.Envelopes(),
        (panel.m_cards = new()).Build(UiRect.Box(100, 110)),
        Kit.Message(out panel.m_messageText, size: 40),
        Kit.MainButton("Ok", out _).With(out panel.m_okButton),
        EventKit.CloseCross(out panel.m_closeButton));
}
