using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Notices a signal.</summary>
public abstract class SignalEventTracker<T> : TutorialEventTracker
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] protected SignalBus SignalBus { get; private set; } = null!;

    public override void Initialize()
    {
        DeInitialize();
        SignalBus.Listen<T>(m_subscriptions, OnSignal);
    }

    public override void DeInitialize() => m_subscriptions.Clear();

    protected virtual void OnSignal(T signal) => OnTutorialTracked();
}

/// <summary>A level is ready, and nothing else is being presented. Most lessons follow this.</summary>
public sealed class CustomTutorialNeedStartTracker : SignalEventTracker<TutorialNeedStartSignal>;

public sealed class TutorialLevelStartEventTracker : SignalEventTracker<LevelEnterSignal>;

public sealed class LevelAnnouncerShowedTracker : SignalEventTracker<AnnouncerShowSignal>;

/// <summary>The menu is there, and has nothing to say about a new version.</summary>
public sealed class AppStoreUpdateEndedTracker : SignalEventTracker<AppStoreUpdateEndedSignal>;

public sealed class DailyTaskUnlockTracker : SignalEventTracker<DailyTaskLockAnimationEndSignal>;

public class TutorialLevelGeneratedTracker : SignalEventTracker<LevelGeneratedSignal>
{
    protected sealed override void OnSignal(LevelGeneratedSignal signal) => OnLevelStarted();

    protected virtual void OnLevelStarted() => OnTutorialTracked();
}

/// <summary>A panel begins to show.</summary>
/// <param name="panel">Its name among <see cref="UIPanels.Panels"/>.</param>
public sealed class PanelShownEventTrackerNonMeta(string panel) : SignalEventTracker<ShowPanelSignal>
{
    protected override void OnSignal(ShowPanelSignal signal)
    {
        if (UIPanels.Panels.GetValueOrDefault(panel) == signal.Panel.PanelId) OnTutorialTracked();
    }
}
