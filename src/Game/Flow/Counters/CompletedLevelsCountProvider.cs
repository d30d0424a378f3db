using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Counts over all modes. Another way to play the campaign counts its levels with those of the campaign.</summary>
public sealed class CompletedLevelsCountProvider(ILevelModeInfoProvider levelModeInfoProvider, LevelModes modes) : ICompletedLevelsCountProvider
{
    public int GetCompletedLevelsCount() =>
        modes.All.Where(static mode => mode.CampaignTag is null).Sum(mode => levelModeInfoProvider.GetLevelModeInfo(mode.Mode).GetAllCompletedLevelsCount());
}
