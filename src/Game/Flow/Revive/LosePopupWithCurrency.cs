using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Also shows what of the events is lost with the level.</summary>
public abstract class LosePopupWithCurrency : BaseLosePopup
{
    [Wired] internal FailStatsWidget m_failStatsWidget = null!;
    [Wired] internal LevelStakes m_stakes = null!;
    [Wired] internal RootWithChildrenAdaptiveResizer m_currencyContainerResizer = null!;

    /// <summary>What there is to lose, and what is said in its place to a player who loses nothing.</summary>
    internal Node? m_baseRoot, m_infinityLifeRoot;
    internal Glyphora? m_noteText;
    /// <summary>For a popup from which the player can leave, but whose note tells of something else.</summary>
    internal Node? m_priceRoot;

    [Inject] readonly EnergyController m_energyController = null!;
    [Inject] readonly ILoseProgressPopupProcessor m_warnings = null!;

    /// <summary>The note says that a life is lost, which is true only while lives can end.</summary>
    protected virtual bool TellsPrice => false;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_failStatsWidget.Show(Data?.LevelData.GetLevelId() ?? "");
        m_stakes.Show(Data?.LevelData);
        m_currencyContainerResizer.Resize();
        ShowPrice();
        // Lives may be made endless, or cease to be, while the player is still deciding.
        Subscribe(SignalBus.Observe<GlobalBoosterStatusChangedSignal>(), _ => ShowPrice());
    }

    void ShowPrice()
    {
        var isFree = m_energyController.IsInfinityLife;
        var losesNothing = isFree && !m_failStatsWidget.HasActiveItems && !m_stakes.HasItems && !m_warnings.HasWarning;
        m_infinityLifeRoot?.ActiveSelf = losesNothing;
        m_baseRoot?.ActiveSelf = !losesNothing && !(isFree && TellsPrice);
        m_priceRoot?.ActiveSelf = !isFree && m_energyController.CurrentEnergyCount > 0;
    }

    /// <summary>The lines of a popup that tell what is at stake.</summary>
    internal Node[] BuildStakes(string note = "") =>
    [
        m_baseRoot = Kit.Message(out m_noteText, note, size: 40),
        m_infinityLifeRoot = Kit.Message(out _, "revive.lives_are_endless", size: 40),
        RemoveLetterAfterRestartFailWidget.Create(),
        .. OutOfMistakesTemplates.Currencies(out m_failStatsWidget, out m_stakes, out m_currencyContainerResizer),
    ];
}
