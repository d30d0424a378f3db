using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>Brings up in the menu what events and offers have to say: everybody adds their popups, and then they are shown.</summary>
public sealed class PopupStackController(
    TutorialProgressProvider tutorials, FirstStreamEventUnlockProgressProvider unlocking, PopupStackProvider provider, SignalBus signals, Container container)
    : IPopupStackObservable, ILateDisposable
{
    readonly List<IPopupStackObserver> m_observers = [];
    readonly SerialDisposable m_waitingForQueue = new(), m_waitingForLessons = new();

    // Only when they are needed: the queue is one of the observers, and whichever of the three is made first needs the others.
    PopupStackManager Popups => field ??= container.Resolve<PopupStackManager>();
    IPopupsQueueModule PopupsQueue => field ??= container.Resolve<IPopupsQueueModule>();

    /// <summary>Something is shown to the player, or about to be: an event that is unlocked announces itself.</summary>
    public bool IsBusy => Popups.IsPopupShowing || PopupsQueue.HasActivePopups.CurrentValue || tutorials.IsAnyTutorialActive()
        || unlocking.IsUnlockAnimationInProgress.CurrentValue;

    /// <summary>What was put off in the menu may become possible when the player has long gone on.</summary>
    static bool IsInLevel => GameStateProvider.CurrentState is EGameState.GamePanel or EGameState.WinPanel;

    public void AddObserver(IPopupStackObserver observer)
    {
        if (!m_observers.Contains(observer)) m_observers.Add(observer);
    }

    public void RemoveObserver(IPopupStackObserver observer) => m_observers.Remove(observer);

    public Task NotifyObservers() =>
        Task.WhenAll(m_observers.OrderByDescending(observer => observer.StackPriority).ToList().ConvertAll(observer => observer.UpdatePopupStack()));

    /// <summary>Does nothing while popups are shown, and waits for the end of a lesson.</summary>
    public async Task UpdatePopupStackState()
    {
        if (Popups.IsPopupShowing) return;
        m_waitingForLessons.Disposable = null;
        if (tutorials.IsAnyTutorialActive()) m_waitingForLessons.Disposable = signals.Listen<AllTutorialsCompletedSignal>(OnAllTutorialsCompleted);
        else await CollectAndShow();
    }

    /// <summary>Shows the popups. After an offer, only those that can't wait for another visit.</summary>
    public void TryUpdatePopupsStack()
    {
        m_waitingForQueue.Disposable = null;
        if (!PopupsQueue.HasActivePopups.CurrentValue) UpdatePopupsStack();
        else m_waitingForQueue.Disposable = PopupsQueue.HasActivePopups.Where(static isBusy => !isBusy).Take(1).Subscribe(_ =>
        {
            if (IsInLevel) return;
            Popups.ResetStackCooldown();
            UpdatePopupsStack();
        });
    }

    public void UpdatePopupsStack()
    {
        if (!Popups.IsPopupShowing) Popups.ShowPopups().Forget();
        else if (Popups.IsStackHasForcePopups) Popups.UpdatePopupsStack();
    }

    public void CancelCooldown() => Popups.CancelStackCooldown();

    public void LateDispose() => m_waitingForQueue.Dispose();

    async Task CollectAndShow()
    {
        provider.HasDisturbed = false;
        await NotifyObservers();
        TryUpdatePopupsStack();
    }

    void OnAllTutorialsCompleted()
    {
        m_waitingForLessons.Disposable = null;
        if (!IsInLevel) CollectAndShow().Forget();
    }
}
