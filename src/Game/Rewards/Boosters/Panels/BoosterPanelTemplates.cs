/*
 * Builds the node tree of a booster's panel in code and fills the panel's fields as it goes. The
 * generic base does the shared layout: a card with a picture and a title, a container for flying
 * lines, and whatever Parts adds. Each booster closes the base over its own panel type, and the
 * one for infinite life adds a counter through Parts.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>A booster on a white ring, and beside it its name. It lies between the buttons over the keys, where no board has a row.</summary>
abstract class BoosterPanelTemplate<T> : Template<T> where T : BaseGameBoosterActivationPanel, new()
{
    /// <summary>
    /// The card is laid out about its middle, from -280 to 280. The picture is centred at (146 -
    /// 560) / 2 = -207, and so runs from -280 to -134.
    /// </summary>
    const float Width = 560, PictureSize = 146;

    protected override Node Build(T panel)
    {
        panel.m_layerOrder = RewardLayers.Rewards;
        panel.m_item = Template.Of<GameBoosterItemTemplate>().Create();
        panel.m_item.SetScale(PictureSize / GameBoosterItemWidget.Size);
        panel.m_item.Rect.AnchoredPosition = new((PictureSize - Width) / 2, 0);
        var ring = (Shape)panel.m_item.m_backgroundImage;
        (ring.BorderColor, ring.BorderWidth, ring.Shadow) = (Kit.CardColor, 16, new(Kit.Ink.WithAlpha(0.22f), new(0, -10), 40));
        // The title is 560 - 73 = 487 wide and shifted by 36.5, so it starts at -207, the middle
        // of the picture, and ends at 280. The text's left inset of 73 + 12 clears the picture by
        // 12.
        var title = Kit.Box(UiRect.Box(Width - PictureSize / 2, 104, PictureSize / 4), Kit.Ink, Corners.Round,
            Kit.Text("", 44, out panel.m_titleText, FontWeight.Bold, Color.White, UiRect.Fill(left: PictureSize / 2 + 12, right: 36)).OneLine());
        // The group sits on the title alone, so a panel can fade the name and keep the picture.
        title.Add(panel.m_titleGroup = new CanvasGroup());
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            new MayCover("It names a booster, and flies to its place."),
            new TouchArea(),
            (panel.m_linesContainer = new("Lines", rect: UiRect.Fill())),
            (panel.m_card = new("Card", rect: UiRect.Box(0, 0, 35, 666, Anchor.Bottom)) { title, panel.m_item.Node }),
            Parts(panel),
        };
    }

    protected virtual IEnumerable<Node> Parts(T panel) => [];
}

sealed class RevealCharactersTemplate : BoosterPanelTemplate<RevealCharactersBoosterActivationPanel>;

sealed class OpenCharactersTemplate : BoosterPanelTemplate<OpenCharactersBoosterActivationPanel>;

sealed class HintBoosterTemplate : BoosterPanelTemplate<HintBoosterActivationPanel>;

sealed class RemoveDoubleLocksTemplate : BoosterPanelTemplate<RemoveDoubleLocksBoosterActivationPanel>;

sealed class BombTimerTemplate : BoosterPanelTemplate<BombTimerBoosterActivationPanel>;

sealed class ExtraMistakesTemplate : BoosterPanelTemplate<ExtraMistakesBoosterActivationPanel>;

sealed class PatchesTemplate : BoosterPanelTemplate<PatchesBoosterActivationPanel>;

sealed class FreeReviveTemplate : BoosterPanelTemplate<FreeReviveBoosterActivationPanel>;

sealed class ExtraEventTokensTemplate : BoosterPanelTemplate<ExtraEventTokensBoosterActivationPanel>;

sealed class ScissorsTemplate : BoosterPanelTemplate<ScissorsBoosterActivationPanel>;

sealed class HighlightTemplate : BoosterPanelTemplate<HighlightBoosterActivationPanel>;

sealed class InfinityLifeTemplate : BoosterPanelTemplate<InfinityLifeBoosterActivationPanel>
{
    /// <summary>
    /// The pill hangs on the panel's root, not in the card. ShowPanel writes to both fields, so
    /// they must be set here.
    /// </summary>
    protected override IEnumerable<Node> Parts(InfinityLifeBoosterActivationPanel panel) =>
    [
        panel.m_counterRoot = Kit.Pill(UiRect.Box(256, 120, 34, -52, Anchor.TopLeft),
            Kit.Icon("heart", UiRect.Box(56, 56, -30), Kit.Coral), Kit.Text("", 42, out panel.m_energyText, FontWeight.Bold, rect: UiRect.Box(64, 80, 32))),
    ];
}
