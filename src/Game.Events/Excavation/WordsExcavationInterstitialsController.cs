/*
 * Turns the progress of the digging into requests for interstitials. Initialize subscribes to the
 * mechanic's solved fields and hits; a solved field leads to a request at once, a hit only while
 * the stage's progress lies in a configured range. Dispose ends the subscriptions.
 */
using R3;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Asks for an interstitial after each stage, and after the hits in the middle of one. Whether it comes is not decided here.</summary>
public sealed class WordsExcavationInterstitialsController(
    IAdsModule adsModule, IAds ads, AdModuleDataProvider adData, WordsExcavationSettingsRemoteDataProvider settings,
    WordsExcavationRemoteDataProvider remoteData, WordsExcavationDataModel model) : IDisposable
{
    const string StageCompleteInterId = "next_stage_wordsexcavation", CellHitInterId = "pickaxe_used_wordsexcavation";

    readonly CompositeDisposable m_lifetimeDisposables = [];

    public void Initialize(WordsExcavationMechanicController mechanic)
    {
        // Clears both cooldowns on entering, if the event's data asks for it; missing data leaves
        // them as they are.
        if (remoteData.GetCurrentEventData() is { ClearInterCooldownOnEnterEvent: true })
        {
            ads.ClearCooldown(StageCompleteInterId);
            ads.ClearCooldown(CellHitInterId);
        }
        m_lifetimeDisposables.Add(mechanic.EventFieldSolved.Subscribe(_ => Show(EInterstitialShowPlacement.NextStage)));
        m_lifetimeDisposables.Add(mechanic.EventCellHit.Subscribe(_ => OnCellHit()));
    }

    /// <summary>
    /// Clear disposes the subscriptions but leaves the collection usable.
    /// </summary>
    public void Dispose() => m_lifetimeDisposables.Clear();

    void OnCellHit()
    {
        // The range comes from the first cooldown entry for this placement; with no such entry,
        // hits never ask for an interstitial.
        var range = adData.GetAllCooldowns().OfType<InLevelInterstitialAdCooldownData>()
            .FirstOrDefault(data => data.TriggerData?.ShowPlacement == EInterstitialShowPlacement.PickaxeUsed);
        if (range is null || settings.GetCurrentStageFieldData() is not { } stage) return;
        // Hits so far against the summed strength of the stage's cells, with a cast to avoid
        // integer division. 12 hits on a total strength of 40 give 0.3, which lies in a range from
        // 0.25 to 0.5; both ends count as inside.
        var progress = (float)model.HitsCount / stage.Cells.Sum(cell => cell.Strength);
        if (progress >= range.LevelProgressStart && progress <= range.LevelProgressEnd) Show(EInterstitialShowPlacement.PickaxeUsed);
    }

    void Show(EInterstitialShowPlacement placement) => adsModule.InterstitialAdsModule.ShowInterstitial(placement, ELevelMode.None, onClosed: null);
}
