using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

/// <summary>
/// Decides when a level is won or lost, and announces it. A lost level may be revived; until then no second loss is reported.
/// </summary>
public abstract class BaseEndgameController
{
    [Inject] readonly ILevelResult m_levelResult = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;
    [Inject] readonly IDefeatLevelPopup m_defeatLevelPopup = null!;
    [Inject] readonly EndGameProcessorsContainer m_endGameProcessorsContainer = null!;
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;

    readonly CompositeDisposable m_failSubscriptions = [];

    /// <summary>The level with this id is over: won, begun anew, or left for the menu.</summary>
    public event Action<string>? EventGameEnd;

    /// <summary>Something has run out.</summary>
    public event Action? EventGameFailed;

    public BaseLevelData? LevelData { get; private set; }
    public string LevelId => LevelData?.GetLevelId() ?? "";

    /// <summary>The level plays on one board from start to end.</summary>
    protected bool IsSingleStage => LevelData?.GetCurrentLevelVariant()?.IsComplexLevel() != true;

    public virtual void Init(BaseLevelData levelData)
    {
        LevelData = levelData;
        SubscribeFailLevelEvents();
    }

    public virtual void DeInit() => UnSubscribeFailLevelEvents();

    /// <summary>True when the level, or its present stage, is won.</summary>
    public virtual bool TryToEndGame(BaseFieldController fieldController)
    {
        if (fieldController.IsFieldCompleted()) return WinGame(fieldController, formDebug: false, skipStages: false);
        if (m_endGameProcessorsContainer.GetFinishedProcessorByPriority() is { } processor) OnLevelFailed(processor);
        return false;
    }

    public virtual void ShowWinPanel(bool fromDebug) { }

    /// <summary>The player has taken the won level.</summary>
    public virtual void CompleteLevel() { }

    /// <summary>The lost level goes on.</summary>
    public virtual void ReviveGame()
    {
        SubscribeFailLevelEvents();
        m_signalBus.TryFire(new LevelReviveSignal(LevelId, LevelData));
    }

    /// <summary>The lost level begins anew.</summary>
    public virtual void LooseLevel()
    {
        InvokeEndGameEvent(isWin: false, isRestart: true, fromDebug: false, returnToMenu: false, needResetProgress: true);
        m_levelResult.OnLevelFail();
    }

    /// <summary>The player leaves the lost level.</summary>
    public virtual void ReturnToMenu() =>
        InvokeEndGameEvent(isWin: false, isRestart: false, fromDebug: false, returnToMenu: true, needResetProgress: true);

    public virtual void DebugWinGame(BaseFieldController fieldController, bool skipStages) { }

    protected virtual bool WinGame(BaseFieldController fieldController, bool formDebug, bool skipStages)
    {
        if (LevelData is { } level && level.GetCurrentLevelVariant() is { } variant && variant.IsComplexLevel())
        {
            var stage = variant.CurrentSubLevelIndex;
            var isLastStage = skipStages || stage + 1 >= variant.MaxSubLevelsCount;
            m_analyticsProvider.SendLevelStageCompletedEvent(level);
            variant.IncreaseSublevelIndex();
            if (!isLastStage) level.ParseLevel();
            m_signalBus.TryFire(new SubLevelCompletedSignal(LevelId, stage, isLastStage, formDebug));
            if (!isLastStage) return true;
        }
        m_vibrationController.PlayVibration(VibrationTrigger.LevelComplete);
        fieldController.DeselectCells();
        InvokeEndGameEvent(isWin: true, isRestart: false, fromDebug: formDebug, returnToMenu: false, needResetProgress: false);
        return true;
    }

    protected virtual void OnLevelFailed(IEndGameProcessor processor)
    {
        UnSubscribeFailLevelEvents();
        FireLevelFailedEvent(processor);
        processor.ProcessEndGame(ShowDefeatPopup);
    }

    protected virtual void ShowDefeatPopup() => m_defeatLevelPopup.Show(this);

    protected virtual void UnSubscribeFailLevelEvents() => m_failSubscriptions.Clear();

    protected virtual void SubscribeFailLevelEvents()
    {
        UnSubscribeFailLevelEvents();
        foreach (var processor in m_endGameProcessorsContainer.GetRegisteredProcessors())
            m_failSubscriptions.Add(processor.LevelFailedCommand.Subscribe(OnLevelFailed));
    }

    protected virtual void InvokeEndGameEvent(bool isWin, bool isRestart, bool fromDebug, bool returnToMenu, bool needResetProgress)
    {
        EventGameEnd?.Invoke(LevelId);
        m_signalBus.TryFire(new LevelEndSignal(isWin, LevelId, isRestart, fromDebug, returnToMenu, needResetProgress));
    }

    protected virtual void FireLevelFailedEvent(IEndGameProcessor processor)
    {
        EventGameFailed?.Invoke();
        m_signalBus.TryFire(new LevelFailedSignal(LevelId, processor, LevelData));
    }
}
