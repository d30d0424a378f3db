using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The popup for a level that was lost by mistakes alone.</summary>
public sealed class OutOfMistakesPopupPanelV2 : OutOfMistakesPopupPanel
{
    [Wired] internal WeeklyTournamentFailCurrencyContainer m_weeklyTournamentFailCurrencyContainer = null!;
    [Wired] internal RootWithChildrenAdaptiveResizer m_currencyContainerResizer = null!;
    /// <summary>Tells the price, which nobody pays whose lives are endless.</summary>
    internal Node? m_baseRoot;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_weeklyTournamentFailCurrencyContainer.m_baseLevelData = LevelData;
        m_weeklyTournamentFailCurrencyContainer.Initialize();
        m_currencyContainerResizer.Resize();
        m_baseRoot?.ActiveSelf = !EnergyController.IsInfinityLife;
        RebuildLayout();
    }
}
