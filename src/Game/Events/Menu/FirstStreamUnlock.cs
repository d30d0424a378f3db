using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>Unlocks an event of a new player before their eyes, and starts it. Lessons go first.</summary>
public sealed class FirstStreamUnlock(
    IEventFirstStreamModule firstStream, FirstStreamEventUnlockProgressProvider progress, TutorialProgressProvider tutorials,
    EventStartProcessor startProcessor, IRaycastBlockerService blocker)
{
    /// <param name="button">If it goes before the lock has, the event is unlocked the next time.</param>
    /// <param name="playAnimation">Takes the lock away.</param>
    public async Task WhenReady(Component button, string eventId, Func<Task> playAnimation)
    {
        if (!firstStream.IsReadyToUnlock(eventId)) return;
        progress.Acquire(button);
        try
        {
            await Wait.Until(() => !tutorials.IsAnyTutorialActive(), button.DestroyToken);
            await blocker.BlockDuring(playAnimation());
            button.DestroyToken.ThrowIfCancellationRequested();
            firstStream.UnlockEvent(eventId);
            if (firstStream.GetScheduledEventData(eventId) is { } entry) startProcessor.GetBehaviour(entry.EventName).TryStartForceEvent(entry, isDebug: false);
        }
        finally
        {
            progress.Release(button);
        }
    }
}
