using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>A day that is won leaves a note for the calendar, which then takes its tile away.</summary>
public sealed class MonthlySaveController : BaseSaveController
{
    protected override void OnDebugLevelCompleted(DebudCompleteLevelSignal signal)
    {
        base.OnDebugLevelCompleted(signal);
        UpdateSave();
    }

    protected override void OnClearSave(LevelSaveClearSignal signal)
    {
        if (signal.IsWin) OverwriteSave(new(LevelId) { Progress = 1, NeedCompletedAnimation = true });
        else base.OnClearSave(signal);
    }
}
