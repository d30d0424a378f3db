using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>The popup for a level that was lost by other things than mistakes. It shows what a revive restores.</summary>
public sealed class NewOutOfMistakesPopupPanel : OutOfMistakesPopupPanel
{
    internal LevelStakes[] m_stakes = [];
    /// <summary>Shown in place of the other one to players with endless lives, who lose nothing.</summary>
    [Wired] internal Node m_infinityBoosterRoot = null!, m_baseRoot = null!;

    public override void ShowPanel(bool showInstant)
    {
        foreach (var stakes in m_stakes) stakes.Show(LevelData);
        base.ShowPanel(showInstant);
    }

    protected override void ShowPrice()
    {
        m_baseRoot.ActiveSelf = !EnergyController.IsInfinityLife && EnergyController.CurrentEnergyCount > 0;
        var losesMore = m_failStatsWidget.HasActiveItems || Array.Exists(m_stakes, static stakes => stakes.HasItems) || LoseProgressPopupProcessor.HasWarning;
        m_infinityBoosterRoot.ActiveSelf = EnergyController.IsInfinityLife && !losesMore;
    }

    protected override void UpdateHeaderText()
    {
        if (ReviveProcessorsContainer.GetRequiredProcessors() is [var first, ..]) m_headerText.SetText(first.GetReviveHeader());
    }
}
