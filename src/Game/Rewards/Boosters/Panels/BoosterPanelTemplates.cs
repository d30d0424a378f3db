using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>A booster on a white ring with its name below, between the board and the keyboard.</summary>
abstract class BoosterPanelTemplate<T> : Template<T> where T : BaseGameBoosterActivationPanel, new()
{
    protected override Node Build(T panel)
    {
        panel.m_layerOrder = RewardLayers.Rewards;
        panel.m_item = Template.Of<GameBoosterItemTemplate>().Create();
        var ring = (Shape)panel.m_item.m_backgroundImage;
        (ring.BorderColor, ring.BorderWidth, ring.Shadow) = (Kit.CardColor, 14, new(Kit.Ink.WithAlpha(0.22f), new(0, -10), 40));
        var title = Kit.Box(UiRect.Box(560, 92, 0, -200), Kit.Ink, Corners.Round,
            Kit.Text("", 44, out panel.m_titleText, FontWeight.Bold, Color.White, UiRect.Fill(left: 36, right: 36)).OneLine());
        title.Add(panel.m_titleGroup = new CanvasGroup());
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            new TouchArea(),
            (panel.m_linesContainer = new("Lines", rect: UiRect.Fill())),
            (panel.m_card = new("Card", rect: UiRect.Box(0, 0, 0, -150)) { title, panel.m_item.Node }),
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
    protected override IEnumerable<Node> Parts(InfinityLifeBoosterActivationPanel panel) =>
    [
        panel.m_counterRoot = Kit.Pill(UiRect.Box(256, 120, 34, -52, Anchor.TopLeft),
            Kit.Icon("heart", UiRect.Box(56, 56, -30), Kit.Coral), Kit.Text("", 42, out panel.m_energyText, FontWeight.Bold, rect: UiRect.Box(64, 80, 32))),
    ];
}
