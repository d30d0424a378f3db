using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

/// <summary>
/// Decides when a level is won or lost, announces it, and has a solved one booked. A lost level may be revived; until then no second loss is
/// reported.
/// </summary>
public abstract class BaseEndgameController
{
    [Inject] readonly ILevelResult m_levelResult = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;
    [Inject] readonly IDefeatLevelPopup m_defeatLevelPopup = null!;
    [Inject] readonly EndGameProcessorsContainer m_endGameProcessorsContainer = null!;
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;
    [Inject] readonly IStatisticsLevelCompletedListener m_statistics = null!;
    [Inject] readonly ILevelModeInfoProvider m_levelModeInfoProvider = null!;
    [Inject] readonly LevelBooking m_levelBooking = null!;
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject(Optional = true)] readonly IAudioManager? m_audioManager = null;

    readonly CompositeDisposable m_failSubscriptions = [];
    SolvedLevel? m_solved;

    /// <summary>The level with this id is over: won, begun anew, or left for the menu.</summary>
    public event Action<string>? EventGameEnd;

    /// <summary>Something has run out.</summary>
    public event Action? EventGameFailed;

    public BaseLevelData? LevelData { get; private set; }
    public string LevelId => LevelData?.GetLevelId() ?? "";

    /// <summary>The level is won, and its result is on the way.</summary>
    public bool IsSolved => m_solved is not null;

    /// <summary>The level plays on one board from start to end.</summary>
    protected bool IsSingleStage => LevelData?.GetCurrentLevelVariant()?.IsComplexLevel() != true;

    /// <summary>Asked when all cells are filled.</summary>
    public virtual bool IsWon => true;

    public virtual void Init(BaseLevelData levelData)
    {
        (LevelData, m_solved) = (levelData, null);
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

    /// <summary>Shows the result of the level, which is booked long since.</summary>
    public void ShowWinPanel()
    {
        if (m_solved is { } solved) ShowWinPanel(new BaseWinPanelPanelData(solved));
    }

    /// <summary>Takes the won level into the progress of its mode.</summary>
    public virtual void CompleteLevel() { }

    /// <summary>Tells the analytics and the player's figures of the won level, while all is still as it was in it.</summary>
    public virtual void ReportCompletion(StatisticsLevelCompletedData data)
    {
        m_analyticsProvider.SendCompletedLevelEvent(data.LevelData);
        m_statistics.LevelCompleted(data);
    }

    public virtual string GetLevelTitle() => m_levelModeInfoProvider.GetCurrentLevelModeInfo().GetLevelGameplayTitle();

    /// <summary>The lost level goes on.</summary>
    public virtual void ReviveGame()
    {
        SubscribeFailLevelEvents();
        m_signalBus.TryFire(new LevelReviveSignal(LevelId, LevelData));
    }

    /// <summary>The lost level begins anew.</summary>
    public virtual void LooseLevel()
    {
        InvokeEndGameEvent(LevelEnd.Restarted);
        m_levelResult.OnLevelFail();
    }

    /// <summary>The player leaves the lost level.</summary>
    public virtual void ReturnToMenu() => InvokeEndGameEvent(LevelEnd.Left);

    public void DebugWinGame(BaseFieldController fieldController, bool skipStages) => WinGame(fieldController, formDebug: true, skipStages);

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
        InvokeEndGameEvent(LevelEnd.Won, formDebug);
        Book(formDebug).Forget();
        return true;
    }

    protected virtual void ShowWinPanel(BaseWinPanelPanelData data) { }

    /// <summary>The move that ends a level may still open a word or use up a hint; by the end of the frame all of it is counted.</summary>
    protected async Task Book(bool fromDebug)
    {
        var level = LevelData!;
        await Wait.EndOfFrame();
        m_levelBooking.Book(this, m_solved = m_levelBooking.Describe(this, level, fromDebug));
    }

    protected virtual void OnLevelFailed(IEndGameProcessor processor)
    {
        UnSubscribeFailLevelEvents();
        FireLevelFailedEvent(processor);
        // Now, and not when the question is seen: a bomb takes its time to go off.
        KeepUndecided();
        processor.ProcessEndGame(ShowDefeatPopup);
    }

    protected virtual void ShowDefeatPopup()
    {
        m_audioManager?.PlaySound("defeat").Forget();
        m_defeatLevelPopup.Show(this);
    }

    protected virtual void UnSubscribeFailLevelEvents() => m_failSubscriptions.Clear();

    protected virtual void SubscribeFailLevelEvents()
    {
        UnSubscribeFailLevelEvents();
        foreach (var processor in m_endGameProcessorsContainer.GetRegisteredProcessors())
            m_failSubscriptions.Add(processor.LevelFailedCommand.Subscribe(OnLevelFailed));
        m_signalBus.Listen<LevelPreviewsShowedSignal>(m_failSubscriptions, _ => AskAgain());
    }

    /// <summary>The player is to be asked what is to become of the lost level. Until there is an answer, it can be taken up as it is.</summary>
    protected virtual void KeepUndecided() => m_saveLevelsController.KeepUndecided(LevelId);

    /// <summary>The game was closed before the player had said what is to become of the lost level.</summary>
    void AskAgain()
    {
        if (m_saveLevelsController.GetSaveLevelData(LevelId) is not { IsUndecided: true } save) return;
        // A gift may have given more than was lost.
        if (m_endGameProcessorsContainer.GetFinishedProcessorByPriority() is { } processor) OnLevelFailed(processor);
        else save.IsUndecided = false;
    }

    protected virtual void InvokeEndGameEvent(LevelEnd end, bool fromDebug = false)
    {
        EventGameEnd?.Invoke(LevelId);
        m_signalBus.TryFire(new LevelEndSignal(end, LevelId, fromDebug));
    }

    protected virtual void FireLevelFailedEvent(IEndGameProcessor processor)
    {
        EventGameFailed?.Invoke();
        m_signalBus.TryFire(new LevelFailedSignal(LevelId, processor, LevelData) { IsKnown = m_saveLevelsController.GetSaveLevelData(LevelId) is { IsUndecided: true } });
    }
}
