/*
 * Shows the number of mistakes a level allows, with the player's boosters counted in. The template
 * creates the card and the m_explanation label. Initialize later fills the label from the level's
 * tag and the active ExtraMistakes boosters.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

public sealed class MasterMindPreviewPanel : DefaultLevelMechanicsPreviewPanel
{
    [Wired] internal Glyphora m_explanation = null!;
    [Inject] readonly MasterMindProvider m_provider = null!;
    [Inject] readonly ILevelBoosterCore m_boosters = null!;

    public override void Initialize(UIPanelData? panelData)
    {
        base.Initialize(panelData);
        // The panel counts on being opened for a level with a mistakes tag, since lives is -1
        // without one. A tag of 3 and a booster count of 2 read as 5.
        m_provider.TryGetMasterMindMechanic(Data?.LevelData.GetCurrentLevelVariant(), out var lives);
        // Boosters arrive after the cards, and the player's mistakes after those.
        lives += m_boosters.GetActiveBoosterCount(EGameBoosterType.ExtraMistakes);
        m_explanation.SetText(Terms.Translate("play.lives_of_level", lives));
    }
}

sealed class MasterMindPreviewPanelTemplate : Template<MasterMindPreviewPanel>
{
    protected override Node Build(MasterMindPreviewPanel panel)
    {
        var card = panel.Build("heart", Kit.Coral, "play.lives_of_level_name", Kit.Message(out panel.m_explanation));
        // No lesson tells the number again.
        panel.m_popupWidget.m_stay = 2.6f;
        return card;
    }
}
