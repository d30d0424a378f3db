using Zarnock.Game.Meta;

namespace Zarnock.Game.Ui.Conditions;

/// <summary>The player has reached a level of the campaign.</summary>
public sealed class EndlessLevelNumberCondition(int targetLevel, ILevelModeInfoProvider levelModes) : BaseCondition
{
    public override bool IsAvailable => levelModes.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber() >= targetLevel;
}
