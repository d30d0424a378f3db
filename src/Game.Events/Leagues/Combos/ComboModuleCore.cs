/*
 * Follows the signals of a level and keeps one ComboModuleStorageItem in step with them.
 * OnLevelEntered picks up a saved item or a new one; right letters, mistakes and the end of the
 * timer then lead to ActivateCombo, IncreaseCombo, DecreaseCombo or DeactivateCombo, which change
 * the item before Publish saves it and tells of it. m_levelId is the gate for the listeners set
 * through InLevel, and the timer ticks only once the previews have been shown. Leave and WindUp
 * end the play of a level and either keep or remove its item.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Leagues;

/// <summary>
/// Starts a combo after some right letters, raises it with each further one, lowers it when the time runs out and ends it at a mistake.
/// It hears of a letter before the leagues do, so that the letter counts with the multiplier that it has made.
/// </summary>
public sealed class ComboModuleCore(
    ComboDataProvider provider, ComboModuleStorageModel storage, VibrationController vibration, UIManager uiManager, SignalBus signals, GameHost host)
    : IComboModuleCore, IDebugComboModule, IInitializable, ITickable, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>The combo of the level in play. From the first letter on it is the very item that the saves hold.</summary>
    ComboModuleStorageItem m_combo = new();

    /// <summary>Null outside a level with combos.</summary>
    string? m_levelId;

    /// <summary>The level has introduced itself.</summary>
    bool m_canUpdate;

    public event Action<float>? OnTimerUpdated;

    public ComboTimerController Timer { get; } = new(provider.GetRemoteData);
    public bool IsComboActive => m_combo.IsComboActive;

    ComboRemoteData Rules => provider.GetRemoteData();

    public int GetCurrentComboValue() => m_combo.ComboValue;

    /// <summary>
    /// Stays 1 without a running combo, with combos disabled or with no multiplier settings.
    /// </summary>
    public double GetCurrentMultiplier() => IsComboActive && provider.IsComboEnabled() ? Rules.MultiplierSettings?.GetMultiplier(m_combo.ComboValue) ?? 1 : 1;

    public void Initialize()
    {
        signals.Listen<LevelEnterSignal>(m_subscriptions, signal => OnLevelEntered(signal.LevelId));
        InLevel<LevelPreviewsShowedSignal>(signal => OnPreviewsShowed(signal.Trigger));
        InLevel<LetterDecryptSignal>(signal => OnLetterDecrypted(signal.CellController));
        InLevel<LevelMistakeMadeSignal>(_ => OnMistake());
        InLevel<LevelFailedSignal>(signal => { if (signal.EndGameProcessor.EndGameResourceType == EReviveResourceType.Bombs) OnMistake(); });
        InLevel<LevelFailedStatusChangedSignal>(OnFailedStatusChanged);
        InLevel<SubLevelStartedSignal>(_ => Timer.SetFreezeTimerStatus(false));
        InLevel<SubLevelCompletedSignal>(OnSubLevelCompleted);
        InLevel<LevelCompletedSignal>(_ => Leave(keepsCombo: false));
        InLevel<LevelEndSignal>(signal => { if (!signal.IsWin) WindUp(keepsCombo: false); });
        InLevel<LevelExitSignal>(signal => Leave(keepsCombo: !signal.IsLevelLose));
        InLevel<LevelRestartedSignal>(_ => WindUp(keepsCombo: false));
        // These two listen outside a level too, since the level they name need not be the one in
        // play.
        signals.Listen<LevelSaveClearSignal>(m_subscriptions, OnLevelSaveCleared);
        signals.Listen<Play.LevelStartedSignal>(m_subscriptions, signal => storage.RemoveComboItem(signal.LevelId));

        m_subscriptions.Add(Timer.TimerEndCommand.Subscribe(_ => DecreaseCombo()));
        m_subscriptions.Add(Timer.TimerValue.Subscribe(OnTimerValueChanged));
        // Must be removed in LateDispose, or the host would go on calling a disposed module.
        host.Quitting.Add(KeepCombo);
    }

    public void LateDispose()
    {
        host.Quitting.Remove(KeepCombo);
        m_subscriptions.Dispose();
        Timer.Dispose();
    }

    public void Tick()
    {
        if (m_canUpdate && IsComboActive) Timer.Tick(host.Time.Delta);
    }

    public void DebugActivateCombo() => ActivateCombo(cell: null);

    public void DebugIncreaseCombo()
    {
        if (!IsComboActive) ActivateCombo(cell: null);
        IncreaseCombo(cell: null);
    }

    /// <summary>
    /// Drops the signal while no level with combos is in play, so the listeners may rely on
    /// m_levelId.
    /// </summary>
    void InLevel<T>(Action<T> listener) => signals.Listen<T>(m_subscriptions, signal => { if (m_levelId is not null) listener(signal); });

    void OnLevelEntered(string levelId)
    {
        (m_levelId, m_combo, m_canUpdate) = (provider.IsComboEnabled() ? levelId : null, new(), false);
        // Stopped while m_combo is a new item, so that a value told by the timer can't land in the
        // saved one adopted below.
        Timer.StopTimer();
        if (m_levelId is null) return;

        if (storage.TryGetComboItem(levelId, out var saved))
        {
            m_combo = saved;
            if (saved.IsComboActive) Timer.SetTimer(saved.TimerSeconds);
        }
        if (provider.GetComboFeedbackData().IsEnabled) uiManager.ShowPanel<ComboFeedbackPanel>();
        signals.TryFire(new ComboInitializedSignal());
    }

    void OnPreviewsShowed(ELevelPreviewTrigger trigger)
    {
        // The size of the board is changed in the settings, which may still be open.
        if (trigger != ELevelPreviewTrigger.ChangeFieldSize) Timer.SetFreezeTimerStatus(false);
        m_canUpdate = true;
    }

    void OnLetterDecrypted(CellController cell)
    {
        // From here on there is something to keep, also before the combo begins.
        storage.TryUpdateComboItem(m_levelId!, m_combo);
        // With a StartComboValue of 3 the fourth right letter starts the combo at value 0, and the
        // fifth is the first to raise it. Without multiplier settings the comparison is false and
        // no combo starts.
        m_combo.LetterDecryptedCount++;
        if (IsComboActive) IncreaseCombo(cell);
        else if (m_combo.LetterDecryptedCount > Rules.MultiplierSettings?.StartComboValue) ActivateCombo(cell);
    }

    void OnMistake()
    {
        // The letters before a combo must come in a row: a mistake sets the count back to 0. A
        // running combo ends only if the rules ask for it.
        if (!IsComboActive) m_combo.LetterDecryptedCount = 0;
        else if (Rules.ResetOnMistake) DeactivateCombo(fromMistake: true);
    }

    void OnFailedStatusChanged(LevelFailedStatusChangedSignal signal)
    {
        // Only the saved item goes; m_combo stays in memory with its timer frozen, and is stored
        // again if the failure is taken back.
        if (signal.IsLevelFailed) storage.RemoveComboItem(signal.LevelId);
        else SaveCombo();
        Timer.SetFreezeTimerStatus(signal.IsLevelFailed);
    }

    /// <summary>The combo goes on in the next stage; what is counted about it begins anew.</summary>
    void OnSubLevelCompleted(SubLevelCompletedSignal signal)
    {
        Timer.SetFreezeTimerStatus(true);
        // The last stage keeps its counts, as no other stage follows to begin them anew.
        if (signal.IsLastStage) return;
        (m_combo.ComboTriggersCount, m_combo.ComboDecrementsCount, m_combo.ComboModifierMax) = (0, 0, 0);
        (m_combo.ComboMultipliers, m_combo.ComboTimeList, m_combo.LastComboChangeTimestamp) = ([], [], TimeExtensions.GetNowTimestamp());
        SaveCombo();
    }

    void OnLevelSaveCleared(LevelSaveClearSignal signal)
    {
        if (signal.LevelId == m_levelId) WindUp(keepsCombo: false);
        else storage.RemoveComboItem(signal.LevelId);
    }

    void OnTimerValueChanged(float share)
    {
        // Keeps the remaining time in the item, so that a later save holds it and OnLevelEntered
        // can set the timer from it.
        m_combo.TimerSeconds = Timer.CurrentSeconds;
        OnTimerUpdated?.Invoke(Math.Max(share, 0));
    }

    /// <summary>A level that was given up has no item, and gets none.</summary>
    void KeepCombo()
    {
        if (m_levelId is not null && storage.TryGetComboItem(m_levelId, out _)) SaveCombo();
    }

    void ActivateCombo(CellController? cell)
    {
        (m_combo.IsComboActive, m_combo.ComboValue, m_combo.LastComboChangeTimestamp) = (true, 0, TimeExtensions.GetNowTimestamp());
        m_combo.ComboTriggersCount++;
        if (!m_combo.ComboMultipliers.Contains(1)) m_combo.ComboMultipliers.Add(1);
        Timer.ResetTimer();
        Timer.SetFreezeTimerStatus(false);
        Publish(isIncrease: true, cell);
        signals.TryFire(new ComboActiveStatusChangedSignal(IsActive: true));
    }

    void IncreaseCombo(CellController? cell)
    {
        m_combo.ComboValue += Rules.IncreaseCombo;
        Timer.ResetTimer();
        // Comes before Publish, so that the save includes the new interval.
        RecordInterval();
        Publish(isIncrease: true, cell);
    }

    void DecreaseCombo()
    {
        m_combo.ComboValue -= Rules.DecreaseCombo;
        m_combo.ComboDecrementsCount++;
        vibration.PlayCustomVibration(HapticPreset.Warning);
        // With a step of 1, a combo at 1 falls to 0 and gets another run of the timer; the next
        // end of time brings -1 and closes it.
        if (m_combo.ComboValue < 0)
        {
            m_combo.ComboMultipliers.Add(1);
            DeactivateCombo(fromMistake: false);
            return;
        }
        Timer.StartTimer();
        RecordInterval();
        Publish(isIncrease: false);
    }

    /// <summary>
    /// Sets the item inactive before Publish, so listeners are told the value -1 and the multiplier
    /// 1. The letters are counted from 0 again for the next combo.
    /// </summary>
    void DeactivateCombo(bool fromMistake)
    {
        (m_combo.IsComboActive, m_combo.ComboValue, m_combo.LetterDecryptedCount) = (false, -1, 0);
        Timer.StopTimer();
        RecordInterval();
        Publish(isIncrease: false, fromMistake: fromMistake);
    }

    /// <summary>Notes, saves and tells how the combo stands now.</summary>
    void Publish(bool isIncrease, CellController? cell = null, bool fromMistake = false)
    {
        var multiplier = GetCurrentMultiplier();
        m_combo.ComboMultipliers.Add(multiplier);
        m_combo.ComboModifierMax = Math.Max(m_combo.ComboModifierMax, multiplier);
        SaveCombo();
        signals.TryFire(new ComboChangedSignal(isIncrease, m_combo.ComboValue, multiplier, cell, fromMistake));
    }

    void RecordInterval()
    {
        var now = TimeExtensions.GetNowTimestamp();
        // A change at 100 after one at 97 adds 3; the absolute value keeps it from being negative
        // if the clock was set back.
        m_combo.ComboTimeList.Add(Math.Abs(now - m_combo.LastComboChangeTimestamp));
        m_combo.LastComboChangeTimestamp = now;
    }

    void Leave(bool keepsCombo)
    {
        // WindUp still needs m_levelId as the key of the item, so it is cleared last.
        WindUp(keepsCombo);
        m_levelId = null;
    }

    /// <param name="keepsCombo">It goes on when the level is taken up again.</param>
    void WindUp(bool keepsCombo)
    {
        // Done while m_combo is still the old item. m_levelId stays, so after a restart the same
        // level goes on being followed.
        if (keepsCombo) KeepCombo();
        else storage.RemoveComboItem(m_levelId!);

        // Read now, because the next line replaces the item that IsComboActive asks.
        var wasActive = IsComboActive;
        m_combo = new();
        Timer.StopTimer();
        if (wasActive) signals.TryFire(new ComboActiveStatusChangedSignal(IsActive: false));
    }

    void SaveCombo()
    {
        // Outside a level, as may happen with a debug combo, there is no key to save under.
        if (m_levelId is null) return;
        m_combo.CurrentLanguage = Terms.CurrentLanguage;
        storage.TryUpdateComboItem(m_levelId, m_combo);
        storage.Save();
    }
}
