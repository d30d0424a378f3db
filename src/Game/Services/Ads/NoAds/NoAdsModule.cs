using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

/// <summary>The offer to be rid of advertisements.</summary>
public interface INoAdsModule
{
    bool CanShowNoAdsWidgets { get; }
}

/// <summary>The offer was made: its buttons should see whether they belong on the screen.</summary>
public sealed record NoAdsNeedShowSignal;

/// <summary>Counts interstitials, each of which may be the occasion for the offer.</summary>
sealed class NoAdsModule(NoAdsShowProcessorFactory processorFactory, NoAdsStorageModel storageModel, IAdsAllowedChecker adsAllowedChecker,
    VipSubscriptionOfferProvider vipProvider, NoAdsProvider noAdsProvider, SignalBus signalBus) : INoAdsModule, IInitializable
{
    /// <summary>What lasts for good stays on offer beside a pass of some days; only another offer of some days gives way to it.</summary>
    public bool CanShowNoAdsWidgets => adsAllowedChecker.AreAdsAllowed && (noAdsProvider.IsInfinityNoAds || !vipProvider.IsModuleEnabled) && Processor.CanShowWidgets();

    /// <summary>A player stays in one group until the next start.</summary>
    BaseNoAdsShowProcessor Processor => field ??= processorFactory.GetProcessor();

    public void Initialize() => signalBus.Subscribe<InterstitialShowedSignal>(OnInterstitialShowed);

    void OnInterstitialShowed(InterstitialShowedSignal signal)
    {
        storageModel.Data.InterstitialShowCount++;
        storageModel.Save();
        Processor.TryShowNoAds(signal.ShowPlacement);
    }
}
