/*
 * Starts a level of the mode: the flag for free rerolls is switched off and stored first, then the
 * shared start takes over.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor, QuoteChoiceStorageModel storage)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.QuoteChoice;

    /// <summary>Free rerolls are for finding out how the reels work.</summary>
    protected override void OnStartLevel()
    {
        // Only the first start after the flag was set writes to storage; later ones go straight to
        // the base.
        if (storage.Data.IsFreeRerollEnabled)
        {
            storage.Data.IsFreeRerollEnabled = false;
            storage.Save();
        }

        base.OnStartLevel();
    }
}
