using Zarnock.Game.Events;
using Zarnock.Game.Features.Combos;

namespace Zarnock.Game.Meta;

/// <summary>
/// Tidies the saves at the start: completed levels leave the saves for the list of the completed, which doesn't hold those of endless chains,
/// since there the place in the chain tells it.
/// </summary>
public sealed class SaveLevelsMigrationClearProcessor(
    LevelsSaveStorageModel levelsSaveStorageModel, ComboModuleStorageModel combos, WeeklyTournamentModel weeklyTournament)
{
    static readonly string[] s_chains = ["_endless", "_theme"];

    public void TryClearCompletedLevels()
    {
        var storage = levelsSaveStorageModel.Data;
        var completed = storage.SaveLevelsData.Where(save => save.Value.IsCompleted).Select(save => save.Key).ToArray();
        foreach (var id in completed)
        {
            storage.SaveLevelsData.Remove(id);
            combos.RemoveComboItem(id);
            if (weeklyTournament.RemoveScore(id)) weeklyTournament.Save();
        }
        storage.CompletedLevelsIdList.AddRange(completed.Except(storage.CompletedLevelsIdList));

        var removed = storage.CompletedLevelsIdList.RemoveAll(id => s_chains.Any(chain => id.Contains(chain, StringComparison.Ordinal)));
        if (completed.Length + removed > 0) levelsSaveStorageModel.Save();
    }
}
