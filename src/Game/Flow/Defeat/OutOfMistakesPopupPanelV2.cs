using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The popup for a level that was lost by mistakes alone.</summary>
public sealed class OutOfMistakesPopupPanelV2 : OutOfMistakesPopupPanel
{
    [Wired] internal LevelStakes m_stakes = null!;
    [Wired] internal RootWithChildrenAdaptiveResizer m_currencyContainerResizer = null!;
    /// <summary>Tells the price, which nobody pays whose lives are endless.</summary>
    internal Node? m_baseRoot;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_stakes.Show(LevelData);
        m_currencyContainerResizer.Resize();
        RebuildLayout();
    }

    protected override void ShowPrice() => m_baseRoot?.ActiveSelf = !EnergyController.IsInfinityLife && EnergyController.CurrentEnergyCount > 0;
}
