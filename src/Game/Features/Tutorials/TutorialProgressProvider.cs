/*
 * Turns the manager's signals into two flags that others can observe, and holds popups back while
 * a lesson runs. A started signal sets both; the end of one lesson clears TutorialIsProgress, and
 * the end of all clears the other. When a waiting lesson follows, the first goes true, false, true
 * while the second stays true.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Tells whether the player is being shown something, and popups have to wait.</summary>
public sealed class TutorialProgressProvider : IInitializable, IPopupHold, IDisposable
{
    [Inject] readonly SignalBus? m_signalBus;
    [Inject] readonly TutorialManager? m_tutorialManager;

    public ReactiveProperty<bool> TutorialIsProgress { get; } = new();

    /// <summary>Stays true between lessons that follow each other.</summary>
    public ReactiveProperty<bool> IsAnyTutorialActiveProperty { get; } = new();

    /// <summary>
    /// The manager is asked too, because its lesson is current before the started signal goes out.
    /// </summary>
    public bool IsAnyTutorialActive() => TutorialIsProgress.Value || m_tutorialManager?.IsTutorialActive == true;

    bool IPopupHold.IsHolding => IsAnyTutorialActive();

    public void Initialize()
    {
        m_signalBus?.Subscribe<TutorialStartedSignal>(OnStarted);
        m_signalBus?.Subscribe<TutorialCompletedSignal>(OnCompleted);
        m_signalBus?.Subscribe<AllTutorialsCompletedSignal>(OnAllCompleted);
    }

    public void Dispose()
    {
        TutorialIsProgress.Dispose(callOnCompleted: false);
        IsAnyTutorialActiveProperty.Dispose(callOnCompleted: false);
    }

    void OnStarted() => TutorialIsProgress.Value = IsAnyTutorialActiveProperty.Value = true;
    void OnCompleted() => TutorialIsProgress.Value = false;
    void OnAllCompleted() => IsAnyTutorialActiveProperty.Value = false;
}
