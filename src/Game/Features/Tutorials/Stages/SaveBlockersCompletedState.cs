/*
 * Sets the flag for single or double locks in the game's storage, saves it, and completes without
 * waiting for the player.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The player knows a kind of lock.</summary>
public sealed class SaveBlockersCompletedState : TutorialStage
{
    /// <summary>Single locks; otherwise double ones.</summary>
    internal bool isOnceTutorial;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        var storage = container.Resolve<GameStorageModel>();
        if (isOnceTutorial) storage.Data.IsOnceBlockerTutorialCompleted = true;
        else storage.Data.IsTwiceBlockerTutorialCompleted = true;
        storage.Save();
        Complete();
        // Fired last, so that whoever listens finds the flag already saved and the step completed.
        container.Signals.TryFire(new BlockerTutorialCompletedSignal());
    }
}
