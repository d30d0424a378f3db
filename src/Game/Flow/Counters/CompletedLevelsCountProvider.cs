using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Counts over all modes.</summary>
public sealed class CompletedLevelsCountProvider(ILevelModeInfoProvider levelModeInfoProvider) : ICompletedLevelsCountProvider
{
    // The endless solitaire counts its levels with those of the endless campaign.
    static readonly ELevelMode[] s_countedModes = [.. Enum.GetValues<ELevelMode>().Where(mode => mode != ELevelMode.SolitaireEndless)];

    public int GetCompletedLevelsCount() => s_countedModes.Sum(mode => levelModeInfoProvider.GetLevelModeInfo(mode).GetAllCompletedLevelsCount());
}
