using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Conditions;

/// <summary>The player has completed so many levels, whatever their kind.</summary>
public sealed class LevelsCompletedCondition(int targetLevelsCount, ICompletedLevelsCountProvider completedLevels) : BaseCondition
{
    public override bool IsAvailable => completedLevels.GetCompletedLevelsCount() >= targetLevelsCount;
}
