/*
 * Keeps the progress of lessons in one saved record: a list of finished ones and a step number for
 * each that is under way. Both writing methods save at once, and completing a lesson moves its id
 * from the dictionary to the list.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>What the player has learned, and where an unfinished lesson stands.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TutorialStorage
{
    /// <summary>
    /// These order numbers are part of the saved layout: keep them, and give a new member a new
    /// number.
    /// </summary>
    [MemoryPackOrder(0)] public List<string> CompletedTutorials { get; set; } = [];
    [MemoryPackOrder(1)] public Dictionary<string, int> SaveTutorialStepsDictionary { get; set; } = [];
}

[StoredAs("Zarnock.Tutorials.TutorialStorageModel")]
public sealed class TutorialStorageModel : BinaryDataModel<TutorialStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>A lesson that was never begun is saved as standing at its start.</summary>
    public int GetSavedTutorialStep(string tutorialId)
    {
        // Asking can thus write and save; it also makes sure that the lookup below finds its key.
        if (!Data.SaveTutorialStepsDictionary.ContainsKey(tutorialId)) SaveTutorialStep(tutorialId, 0);
        return Data.SaveTutorialStepsDictionary[tutorialId];
    }

    public void SaveTutorialStep(string tutorialId, int step)
    {
        Data.SaveTutorialStepsDictionary[tutorialId] = step;
        Save();
    }

    public bool IsTutorialCompleted(string tutorialId) => Data.CompletedTutorials.Contains(tutorialId);

    public void CompleteTutorial(string tutorialId)
    {
        if (!Data.CompletedTutorials.Contains(tutorialId)) Data.CompletedTutorials.Add(tutorialId);
        Data.SaveTutorialStepsDictionary.Remove(tutorialId);
        Save();
    }
}
