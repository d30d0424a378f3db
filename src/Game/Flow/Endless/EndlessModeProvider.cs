using Zarnock.Engine;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Tells how the campaign's current level is played.</summary>
public sealed class EndlessModeProvider(LevelConfigController levelConfigController, LevelModes modes)
{
    /// <summary>None when there is no level to start.</summary>
    public ELevelMode GetEndlessMode()
    {
        if (levelConfigController.GetCurrentLevelData(ELevelMode.Endless) is not { } level)
        {
            Log.Error("[EndlessModeProvider]: GetEndlessMode: levelData is null");
            return ELevelMode.None;
        }
        level.ParseLevel();
        return modes.Campaign.FirstOrDefault(mode => mode.CampaignTag is { } tag && level.HasTag(tag))?.Mode ?? ELevelMode.Endless;
    }
}
