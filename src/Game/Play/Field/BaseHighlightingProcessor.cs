/*
 * Keeps the marks on cells that share the selected cell's number up to date while a level runs.
 * Level signals set the level id and lead to TakeUpLevel, which hooks the field signals at once if
 * marks are granted, or else waits for a bonus. After that, a changed selection or a finished move
 * has the marks drawn anew. DeInitialize drops the subscriptions but keeps the level id, so that a
 * later Initialize can resume the same level.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Play;

/// <summary>Marks the cells that have the selected cell's number, in levels where a booster, a bonus or the tutorial grants that.</summary>
public class BaseHighlightingProcessor(
    BaseFieldController fieldController,
    IImpulsiveRewardedCore impulsiveRewardedCore,
    ILevelBoosterCore levelBoosterCore,
    SignalBus signalBus,
    EndlessTutorialProvider endlessTutorialProvider)
{
    readonly CompositeDisposable m_signals = [], m_fieldSignals = [];
    IDisposable? m_bonusSubscription;
    string m_levelId = "";

    public void Initialize()
    {
        DeInitialize();
        signalBus.Listen<LevelEnterSignal>(m_signals, OnLevelEnter);
        signalBus.Listen<LevelExitSignal>(m_signals, OnLevelLeft);
        signalBus.Listen<LevelCompletedSignal>(m_signals, OnLevelLeft);
        signalBus.Listen<LevelBoosterActivatedSignal>(m_signals, OnBoosterActivated);
        // A further stage of a level is not entered again.
        if (m_levelId.Length > 0) TakeUpLevel();
    }

    public void DeInitialize()
    {
        m_signals.Clear();
        EndBonusSubscription();
        UnSubscribeFieldEvents();
    }

    public bool IsHighlightActive(string levelId) =>
        endlessTutorialProvider.NeedShowTutorialHighlight()
        || impulsiveRewardedCore.IsBonusActive(levelId, EImpulsiveRewardedBonusType.HighlightCells)
        || levelBoosterCore.IsBoosterActive(EGameBoosterType.HighlightSameCiphers);

    public bool IsHighlightActive() => m_levelId.Length > 0 && IsHighlightActive(m_levelId);

    public void SubscribeFieldEvents()
    {
        // Without this, a booster used while the marks are already running would leave two
        // handlers on each signal.
        UnSubscribeFieldEvents();
        signalBus.Listen<ActiveCellChangedSignal>(m_fieldSignals, OnActiveCellChanged);
        // A mistake moves no selection, but blots.
        signalBus.Listen<LevelEndMoveCompletedSignal>(m_fieldSignals, OnActiveCellChanged);
    }

    /// <summary>
    /// Clear ends the subscriptions but leaves the group usable; after Dispose, whatever was added
    /// later would be ended at once.
    /// </summary>
    public void UnSubscribeFieldEvents() => m_fieldSignals.Clear();

    /// <summary>
    /// With nothing selected, or a selected cell without an encrypted symbol, the pattern fails and
    /// only the reset takes effect.
    /// </summary>
    public void HighlightingCells()
    {
        ResetHighlightingCells();
        // A number that is hidden isn't told by its likes.
        if (fieldController.PrimarySelectedCell is not { Data.EncryptedSymbolData.Index: var cipher } selected || !selected.CanHighlight()) return;
        // With cipher 7 selected, the other cells of index 7 are marked. A cell without an
        // encrypted symbol yields null, which equals no number.
        foreach (var cell in fieldController.GetCellControllers())
            if (cell != selected && cell.Data.EncryptedSymbolData?.Index == cipher && cell.CanHighlight()) cell.SetHighlighting(true);
    }

    public void ResetHighlightingCells()
    {
        foreach (var cell in fieldController.GetCellControllers()) cell.SetHighlighting(false);
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        m_levelId = signal.LevelId;
        TakeUpLevel();
    }

    void TakeUpLevel()
    {
        if (IsHighlightActive())
        {
            SubscribeFieldEvents();
            HighlightingCells();
            return;
        }
        EndBonusSubscription();
        m_bonusSubscription = impulsiveRewardedCore.BonusActivatedCommand.Subscribe(_ =>
        {
            // The activated bonus may be of another kind; the subscription then stays and waits
            // on.
            if (!IsHighlightActive()) return;
            // The bonus has its own way to show the first cells; the others follow with the next selection.
            EndBonusSubscription();
            SubscribeFieldEvents();
        });
    }

    void OnBoosterActivated(LevelBoosterActivatedSignal signal)
    {
        if (signal.Type != EGameBoosterType.HighlightSameCiphers) return;
        EndBonusSubscription();
        SubscribeFieldEvents();
        HighlightingCells();
    }

    void OnActiveCellChanged()
    {
        if (IsHighlightActive()) HighlightingCells();
    }

    void OnLevelLeft()
    {
        // The empty id makes the parameterless IsHighlightActive false, and keeps a later
        // Initialize from taking up the level just left.
        m_levelId = "";
        EndBonusSubscription();
        UnSubscribeFieldEvents();
        ResetHighlightingCells();
    }

    void EndBonusSubscription()
    {
        m_bonusSubscription?.Dispose();
        m_bonusSubscription = null;
    }
}
