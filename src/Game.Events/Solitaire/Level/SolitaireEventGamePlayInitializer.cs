/*
 * Ties the streak to the life of an event level: InitSaves starts it from the saved counters, once
 * the base has set up the saves, and DeInit stops it after the hints and analytics.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventGamePlayInitializer(SolitaireStreakController streak) : BaseSolitaireGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.SolitaireEvent;

    public override void DeInit()
    {
        base.DeInit();
        streak.DeInitialize();
    }

    protected override void InitSaves(BaseLevelData levelData)
    {
        base.InitSaves(levelData);
        streak.Initialize(new(SaveLevelData.SolitaireDeckStorage.StreakCounter, SaveLevelData.SolitaireDeckStorage.StreakTempValue));
    }
}
