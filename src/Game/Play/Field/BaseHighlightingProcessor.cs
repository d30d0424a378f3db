using R3;
using Zarnock.Engine.Composition;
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
    IDisposable? m_bonusSubscription;
    string m_levelId = "";

    public void Initialize()
    {
        DeInitialize();
        signalBus.Subscribe<LevelEnterSignal>(OnLevelEnter);
        signalBus.Subscribe<LevelExitSignal>(OnLevelLeft);
        signalBus.Subscribe<LevelCompletedSignal>(OnLevelLeft);
        signalBus.Subscribe<LevelBoosterActivatedSignal>(OnBoosterActivated);
        // A further stage of a level is not entered again.
        if (m_levelId.Length > 0) TakeUpLevel();
    }

    public void DeInitialize()
    {
        signalBus.Unsubscribe<LevelEnterSignal>(OnLevelEnter);
        signalBus.Unsubscribe<LevelExitSignal>(OnLevelLeft);
        signalBus.Unsubscribe<LevelCompletedSignal>(OnLevelLeft);
        signalBus.Unsubscribe<LevelBoosterActivatedSignal>(OnBoosterActivated);
        EndBonusSubscription();
    }

    public bool IsHighlightActive(string levelId) =>
        endlessTutorialProvider.NeedShowTutorialHighlight()
        || impulsiveRewardedCore.IsBonusActive(levelId, EImpulsiveRewardedBonusType.HighlightCells)
        || levelBoosterCore.IsBoosterActive(EGameBoosterType.HighlightSameCiphers);

    public bool IsHighlightActive() => m_levelId.Length > 0 && IsHighlightActive(m_levelId);

    public void SubscribeFieldEvents()
    {
        UnSubscribeFieldEvents();
        signalBus.Subscribe<ActiveCellChangedSignal>(OnActiveCellChanged);
    }

    public void UnSubscribeFieldEvents() => signalBus.Unsubscribe<ActiveCellChangedSignal>(OnActiveCellChanged);

    public void HighlightingCells()
    {
        ResetHighlightingCells();
        if (fieldController.PrimarySelectedCell is not { Data.EncryptedSymbolData.Index: var cipher } selected) return;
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
