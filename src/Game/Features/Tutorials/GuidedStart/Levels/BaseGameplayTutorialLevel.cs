using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

public interface IGameplayTutorialLevel : IDisposable
{
    /// <summary>It is won, and its screen is gone.</summary>
    Observable<Unit> EventLevelComplete { get; }

    void StartLevel(LevelVariant levelVariant);
    void CompleteLevel(bool fromDebug);
}

/// <summary>One level of the guided start: it says what the screen shows and teaches, and takes the screen away when it is won.</summary>
/// <param name="step">Reported when it begins.</param>
public abstract class BaseGameplayTutorialLevel(GameplayTutorialStep step) : IGameplayTutorialLevel
{
    readonly CompositeDisposable m_subscriptions = [];
    readonly Subject<Unit> m_eventLevelComplete = new();
    readonly CancellationTokenSource m_end = new();

    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly IRaycastBlockerService m_raycastBlockerService = null!;
    [Inject] readonly GameplayTutorialProvider m_provider = null!;
    [Inject] readonly GameplayTutorialDataModel m_dataModel = null!;
    [Inject] readonly EndlessStorageModel m_endlessStorageModel = null!;
    [Inject] readonly GameplayTutorialAnalytics m_analytics = null!;

    public Observable<Unit> EventLevelComplete => m_eventLevelComplete;

    protected LevelVariant LevelVariant { get; private set; } = null!;

    /// <summary>False where the screen knows better when the step is taken.</summary>
    protected virtual bool CompletesStep => true;

    GameplayTutorialLanguagesPanel? Languages => m_uiManager.TryGetPanel<GameplayTutorialLanguagesPanel>();

    public virtual void StartLevel(LevelVariant levelVariant)
    {
        LevelVariant = levelVariant;
        m_signalBus.Listen<LevelEndSignal>(m_subscriptions, OnLevelEnd);
        IncreaseAttemptsCount();
        ShowGameplayTutorialPanel();
        m_analytics.SendStartStepEvent(step);
    }

    public virtual void CompleteLevel(bool fromDebug)
    {
        // A level that has a button for its end has nothing left to read.
        LeaveLevel(fromDebug || m_dataModel.IsSpecialLevel ? 0 : m_provider.GetLocalData().CompleteLevelDelay).Forget();
        if (CompletesStep) m_analytics.SendTutorialCompleteStep(step);
    }

    public virtual void Dispose()
    {
        m_end.Cancel();
        m_subscriptions.Clear();
        m_eventLevelComplete.OnCompleted();
    }

    protected abstract GameplayTutorialPanelData CreateGameplayTutorialPanelData();

    protected virtual EndlessLevelData CreateLevelData() => new() { LevelVariant = LevelVariant };

    protected virtual void IncreaseAttemptsCount()
    {
        m_endlessStorageModel.Data.AttemptsCount++;
        m_endlessStorageModel.Save();
    }

    protected virtual void ResetAttemptsCount()
    {
        m_endlessStorageModel.Data.AttemptsCount = m_endlessStorageModel.Data.RevivesCount = 0;
        m_endlessStorageModel.Save();
    }

    protected virtual void ShowGameplayTutorialPanel()
    {
        var data = CreateGameplayTutorialPanelData();
        LevelDataProvider.Begin(data.LevelData);
        m_dataModel.IsSpecialLevel = data.IsSpecialLevel;
        // A screen that is hidden before it has arrived never tells that it is gone.
        m_raycastBlockerService.BlockDuring(m_uiManager.ShowPanel<GameplayTutorialPanel>(data).Ended).Forget();
        Languages?.ShowDropdownWidget();
    }

    async Task LeaveLevel(float delay)
    {
        await m_raycastBlockerService.BlockDuring(HideTutorialPanel(delay));
        m_eventLevelComplete.OnNext(default);
    }

    async Task HideTutorialPanel(float delay)
    {
        await Task.WhenAny(WaitForReader(delay), WaitForHurry(delay));
        m_end.Token.ThrowIfCancellationRequested();
        ResetAttemptsCount();
        m_dataModel.IsLevelRestart = false;
        var hidden = new TaskCompletionSource();
        m_uiManager.HidePanel<GameplayTutorialPanel>(hidden.SetResult);
        Languages?.HideDropdownWidget();
        await hidden.Task.WaitAsync(m_end.Token);
    }

    /// <summary>Who still types the saying to its end would go on with it on the next board.</summary>
    async Task WaitForReader(float delay)
    {
        var typed = Wait.Seconds(delay / 2, m_end.Token).AsTask();
        do
        {
            await typed;
            typed = Wait.Until(static () => TutorialKeys.HasTyped, m_end.Token).AsTask();
        }
        while (await Task.WhenAny(typed, Wait.Seconds(delay / 2, m_end.Token).AsTask()) == typed);
    }

    /// <summary>Who has read the saying clicks, or presses a key. Letters and the spaces between them were typed along, to the end of the saying.</summary>
    async Task WaitForHurry(float delay)
    {
        await Wait.Seconds(MathF.Min(delay, 0.8f), m_end.Token);
        await Wait.Until(static () => TutorialKeys.WantsToGoOn || InputState.Current.PointerWentUp, m_end.Token);
    }

    void OnLevelEnd(LevelEndSignal signal)
    {
        if (signal.IsWin) CompleteLevel(signal.FormDebug);
    }
}
