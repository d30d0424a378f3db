namespace Zarnock.Game.Meta;

/// <summary>Keeps something for each level that is not over.</summary>
public interface ILevelSaveListener
{
    void Forget(string levelId);
}

/// <summary>
/// Tidies the saves at the start: completed levels leave the saves for the list of the completed, which doesn't hold those of endless chains,
/// since there the place in the chain tells it.
/// </summary>
public sealed class SaveLevelsMigrationClearProcessor(LevelsSaveStorageModel levelsSaveStorageModel, List<ILevelSaveListener> listeners)
{
    static readonly string[] s_chains = ["_endless", "_theme"];

    public void TryClearCompletedLevels()
    {
        var storage = levelsSaveStorageModel.Data;
        var completed = storage.SaveLevelsData.Where(save => save.Value.IsCompleted).Select(save => save.Key).ToArray();
        foreach (var id in completed)
        {
            storage.SaveLevelsData.Remove(id);
            foreach (var listener in listeners) listener.Forget(id);
        }
        storage.CompletedLevelsIdList.AddRange(completed.Except(storage.CompletedLevelsIdList));

        var removed = storage.CompletedLevelsIdList.RemoveAll(id => s_chains.Any(chain => id.Contains(chain, StringComparison.Ordinal)));
        if (completed.Length + removed > 0) levelsSaveStorageModel.Save();
    }
}
