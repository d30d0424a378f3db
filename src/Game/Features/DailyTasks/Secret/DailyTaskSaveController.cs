using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>A secret that is solved is remembered as such: by that the menu knows that the day is done.</summary>
public sealed class DailyTaskSaveController : BaseSaveController
{
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;

    protected override void OnClearSave(LevelSaveClearSignal signal)
    {
        if (signal.IsWin) m_saveLevelsController.SaveCompletedLevel(LevelId);
        else base.OnClearSave(signal);
    }
}
