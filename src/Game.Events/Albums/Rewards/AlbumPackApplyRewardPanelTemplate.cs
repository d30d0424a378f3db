/*
 * Builds the node tree of the panel that shows an opened pack and stores its parts in the fields
 * of the panel, which works on them later. The bars and the glow start with an alpha of 0 and the
 * collect button starts inactive, so at first only the dimmed ground and the pack can show. The
 * root for the cards is created empty.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

sealed class AlbumPackApplyRewardPanelTemplate : Template<AlbumPackApplyRewardPanel>
{
    protected override Node Build(AlbumPackApplyRewardPanel panel)
    {
        // Two handles come out of one button: the inner one, which the back key below also needs,
        // and the widget around it.
        var collect = Kit.MainButton("album.collect", out panel.m_defaultButton, UiRect.Box(620, 170, 0, -815)).With(out panel.m_collectButton);
        var bars = AlbumKit.Bars(UiRect.Box(960, 280, 0, -180, Anchor.Top), out panel.m_progressBarWidget, out panel.m_wildCardWidget);
        collect.Add(new BackKey(panel.m_defaultButton));
        // One group on the parent fades the progress bar and the wild card widget together.
        bars.Add(panel.m_bars = new CanvasGroup { Alpha = 0, BlocksRaycasts = false });
        (panel.m_layerOrder, collect.ActiveSelf, panel.m_wildCardWidget.m_offersChoice) = (RewardLayers.Rewards, false, false);
        return new Node("AlbumPackApplyRewardPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            Kit.Dim(out _, Kit.DimWithoutCard),
            Glow(out panel.m_backGlow),
            bars,
            (panel.m_packWidget = new()).Build(UiRect.Box(560, 400, 0, -200)),
            (panel.m_spawnCardsRoot = new("Cards", rect: UiRect.Fill())),
            collect,
        }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }

    /// <summary>A lamp over the table on which the cards lie: the soft light around a point that is too small to be seen.</summary>
    static Node Glow(out CanvasGroup group) => new("Glow", rect: UiRect.Box(1, 1, 0, 60))
    {
        (group = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
        new Shape { Color = Kit.Gold, Corners = Corners.Round, Shadow = new(Kit.Gold.WithAlpha(0.4f), Vector2.Zero, 380, 300), RaycastTarget = false },
    };
}
