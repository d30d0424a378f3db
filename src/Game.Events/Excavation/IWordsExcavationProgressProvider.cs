namespace Zarnock.Game.Events.Excavation;

/// <summary>Counts words. Without stages there are none.</summary>
public interface IWordsExcavationProgressProvider
{
    /// <summary>In all stages so far.</summary>
    int GetOpenedWordsCount();

    int GetTotalWordsCount();

    /// <summary>The last word of the last stage is found.</summary>
    bool IsEventCompleted();
}
