using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

sealed class AlbumLevelPackPreviewPanelTemplate : Template<AlbumLevelPackPreviewPanel>
{
    protected override Node Build(AlbumLevelPackPreviewPanel panel)
    {
        var play = Kit.MainButton("Play", out var button).With(out panel.m_closeButton);
        play.Add(new BackKey(button));
        return Kit.Popup(panel,
            Kit.Title("album.pack"),
            EventKit.Stage(UiRect.Box(100, 360), new AlbumLevelRewardWidget().Build(UiRect.Box(340, 280))),
            Kit.Message(out _, "album.pack_at_stake", 40),
            play);
    }
}
