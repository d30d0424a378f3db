/*
 * Gives access to the stored state of the daily tasks and announces the shown score.
 */
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.DailyTasks;

[StoredAs("Project.SourceCode.DailyTaskModule.Storage.DailyTaskStorageModel")]
public sealed class DailyTaskStorageModel : BinaryDataModel<DailyTaskStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public ReactiveCommand<int> CurrentDisplayIQUpdated { get; } = new();

    /// <summary>Setting it sets the true score, too.</summary>
    public int CurrentDisplayIQ
    {
        get => Data.CurrentDisplayIQ;
        set
        {
            // Written before the command runs, so that its subscribers read the new score. Saving
            // is left to the caller.
            Data.CurrentIQ = Data.CurrentDisplayIQ = value;
            CurrentDisplayIQUpdated.Execute(value);
        }
    }
}
