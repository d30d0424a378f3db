/*
 * Marks lessons as passed without giving them, both in the storage model and in the user's data,
 * and shuts down their handlers. The user is saved once, after all changes.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A lesson that a feature keeps by itself.</summary>
public interface ITutorial
{
    void CompleteTutorial();
}

/// <summary>Takes all lessons for given.</summary>
public sealed class TutorialCompleter(ITutorial[] tutorials, TutorialConfig config, User user, TutorialStorageModel storageModel, TutorialManager tutorialManager)
{
    /// <param name="except">These may still come.</param>
    public void CompleteTutorials(params string[] except)
    {
        // The exceptions count only for the lessons of the config: the current one is hidden and
        // each ITutorial completed regardless.
        tutorialManager.HideCurrentTutorial();
        foreach (var tutorial in tutorials) tutorial.CompleteTutorial();
        foreach (var tutorial in config.Tutorials.Where(tutorial => !except.Contains(tutorial.TutorialID)))
        {
            storageModel.CompleteTutorial(tutorial.TutorialID);
            // Keeps an id from being listed twice when this runs again.
            if (!user.Data.PassedTutorials.Contains(tutorial.TutorialID)) user.Data.PassedTutorials.Add(tutorial.TutorialID);
            tutorial.TutorialHandler.DeInitialize();
        }
        user.Save();
    }
}
