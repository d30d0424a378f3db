/*
 * Makes the signal types of levels, moves, hints, boosters and menus known to the bus in one
 * extension method, which GameplayInstaller calls ahead of its bindings. The types are all
 * declared through one local function, so they share a single rule.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

/// <summary>All signals of levels. Nobody has to listen to any of them.</summary>
public static class GameplaySignals
{
    public static void DeclareGameplaySignals(this SignalBus signals)
    {
        Declare<LevelEnterSignal>();
        Declare<LevelReturnSignal>();
        Declare<LevelStartedSignal>();
        Declare<LevelGeneratedSignal>();
        Declare<ActiveCellChangedSignal>();
        Declare<BeforeLevelEndMoveSignal>();
        Declare<LevelEndMoveSignal>();
        Declare<LevelEndMoveCompletedSignal>();
        Declare<AfterLevelEndMoveSignal>();
        Declare<LetterDecryptSignal>();
        Declare<LetterRepeatCompletedSignal>();
        Declare<WordOpenSignal>();
        Declare<LevelMistakeMadeSignal>();
        Declare<LockerUnlockedSignal>();
        Declare<FieldSizeChangedSignal>();
        Declare<LevelForceSaveSignal>();
        // Carries IsLastStage, so a listener can tell the turn to another stage from the end of
        // the whole level.
        Declare<SubLevelCompletedSignal>();
        Declare<SubLevelStartedSignal>();
        Declare<LevelCompletedSignal>();
        Declare<LevelFailedSignal>();
        Declare<LevelReviveSignal>();
        Declare<LevelRestartedSignal>();
        Declare<LevelSaveClearSignal>();
        // Not the same as LevelCompletedSignal, which tells of a win at its last letter: this one
        // also reports levels that were beaten, restarted or left.
        Declare<LevelEndSignal>();
        Declare<LevelFailedStatusChangedSignal>();
        Declare<LevelExitSignal>();
        Declare<LevelPreviewsShowedSignal>();
        // The record itself is spelled this way too, so a search for the usual spelling does not
        // find it.
        Declare<DebudCompleteLevelSignal>();
        Declare<GameEnterSignal>();
        Declare<LanguageChangedSignal>();
        Declare<OpenMenuSignal>();
        Declare<SettingsButtonEnabledStatusSignal>();
        Declare<PurchasesRestoredSignal>();
        Declare<ShopClosedSignal>();
        Declare<ShopOpenSignal>();
        Declare<EnergyTryBuySignal>();
        Declare<DebugPromotionStartSignal>();
        Declare<BoosterTryPurchaseSignal>();
        Declare<LevelReviveClickSignal>();
        Declare<BoosterUsedSignal>();
        Declare<LevelBoosterActivatedSignal>();
        Declare<AdsShowStatusChangedSignal>();
        Declare<HintClaimedSignal>();
        Declare<HintSpendSignal>();
        Declare<HintStatusChangedSignal>();

        // The rule is set only here; a signal that must have a listener would need a declaration
        // of its own beside this function.
        void Declare<T>() => signals.Declare<T>(SignalRule.Optional);
    }
}
