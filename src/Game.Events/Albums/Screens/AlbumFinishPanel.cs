using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Albums;

/// <summary>The season is over: says how much of the album was found, and puts it away.</summary>
public sealed class AlbumFinishPanel : BaseEventFinishPanel
{
    [Wired] internal Glyphora m_messageText = null!;
    [Wired] internal AlbumProgressBarWidget m_cards = null!;

    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;
    [Inject] AlbumDataModel Model { get; set; } = null!;
    [Inject] AlbumKeepsakes Keepsakes { get; set; } = null!;
    [Inject] EventStartProcessor StartProcessor { get; set; } = null!;

    protected override void InitializePanel()
    {
        var (found, all) = (Model.GetCollectedCardsCount(), Remote.GetCurrentAlbumSettings()?.GetAllCardsCount() ?? 0);
        if (Remote.GetCurrentAlbumLocalizedName() is { Length: > 0 } name) m_titleText!.SetText(name);
        m_cards.SetProgress(found, all);
        var message = Terms.Translate("album.closed", found, all);
        if (Keepsakes.FullPagesCount is > 0 and var pages) message += $" {Terms.Translate("album.kept", pages)}";
        m_messageText.SetText(message);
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
    protected override Node Build(AlbumFinishPanel panel) =>
        AlbumKit.Popup(panel, out panel.m_titleText, out panel.m_cards, out panel.m_messageText, "Ok", out panel.m_okButton, out panel.m_closeButton);
}
