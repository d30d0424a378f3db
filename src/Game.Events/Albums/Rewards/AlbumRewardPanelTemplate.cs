/*
 * Lays out the chest panels: a note, a title, the chest with its rewards, a progress bar and the
 * open button. The generic base builds all of it and the subclasses supply the panel type and the
 * key of the note; the one for the whole album also changes the chest.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

abstract class AlbumRewardPanelTemplate<T>(string note) : Template<T> where T : AlbumRewardPanel, new()
{
    protected override Node Build(T panel)
    {
        var open = Kit.SecondButton("reward.open", out var button).With(out panel.m_openButton);
        open.Add(new BackKey(button));
        // The title stays empty here, since its text is known only when the panel is shown with
        // its data.
        var root = Kit.Popup(panel,
            Kit.Text(note, 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 52)).OneLine(),
            Kit.Text("", 60, out panel.m_titleSource, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine(),
            (panel.m_chestAnimationController = new()).Build(RewardTemplates.Chain(UiRect.Box(0, 0), out panel.m_rewardWidget)),
            (panel.m_progressBarWidget = new()).Build(UiRect.Box(100, 110)),
            open);
        panel.m_layerOrder = RewardLayers.Rewards;
        return root;
    }
}

sealed class AlbumEventCategoryRewardPanelTemplate() : AlbumRewardPanelTemplate<AlbumEventCategoryRewardPanel>("album.page_full");

/// <summary>The prize of a whole season comes in the finest chest that there is.</summary>
sealed class AlbumEventRewardPanelTemplate() : AlbumRewardPanelTemplate<AlbumEventRewardPanel>("album.album_full")
{
    protected override Node Build(AlbumEventRewardPanel panel)
    {
        var root = base.Build(panel);
        // Possible only after the base has built the tree, because the chest controller is created
        // there.
        panel.m_chestAnimationController.Wear("prize-gold");
        return root;
    }
}
