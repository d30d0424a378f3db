using System.Text;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>The popup for a level that was lost by other things than mistakes. It tells what a revive restores.</summary>
public sealed class NewOutOfMistakesPopupPanel : OutOfMistakesPopupPanel
{
    internal Glyphora[] m_reviveText = [];
    internal CanvasGroup[] m_reviveFadeGroups = [];
    internal LevelStakes[] m_stakes = [];
    /// <summary>Shown in place of the other one to players with endless lives, who lose nothing.</summary>
    [Wired] internal Node m_infinityBoosterRoot = null!, m_baseRoot = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        foreach (var stakes in m_stakes) stakes.Show(LevelData);
        foreach (var group in m_reviveFadeGroups) group.Alpha = 1;
        var text = new StringBuilder();
        foreach (var processor in CurrentReviveProcessors) text.Append(processor.GetReviveMessage(processor.GetReviveCount(isOffer: false))).Append(' ');
        UpdateReviveText(text);
        m_baseRoot.ActiveSelf = !EnergyController.IsInfinityLife;
        m_infinityBoosterRoot.ActiveSelf = EnergyController.IsInfinityLife && !HasActiveFailCurrency;
        RebuildLayout();
    }

    protected override void UpdateHeaderText()
    {
        if (CurrentReviveProcessors.Count > 0) m_headerText.SetText(CurrentReviveProcessors.OrderBy(p => p.Order).Last().GetReviveHeader());
    }

    void UpdateReviveText(StringBuilder text)
    {
        foreach (var label in m_reviveText) label.SetText(text.ToString());
    }
}
