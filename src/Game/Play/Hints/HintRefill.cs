/*
 * Decides how a player without hints gets new ones, and carries out the way by video. The factory
 * returns an action for the placement; the caller runs Refill and learns in the callback whether
 * it worked and what kind of cost it had.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Levels;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play.Hints;

public enum HintRefillPlacement
{
    InLevel = 0,
}

public readonly record struct HintRefillResult(bool Result, ECostType CostType);

/// <summary>A way to come by new hints.</summary>
public interface IHintRefillAction
{
    /// <summary>Tells once how it went.</summary>
    void Refill(Action<HintRefillResult> callback);
}

public sealed class HintsRefillFactory(Container container, ISkipItPlacementProvider skipItPlacementProvider, NoAdsProvider noAdsProvider)
{
    /// <summary>
    /// Null for any placement but InLevel, so the caller has to check.
    /// </summary>
    public IHintRefillAction? CreateRefillAction(HintRefillPlacement placement) =>
        placement == HintRefillPlacement.InLevel ? CreateInLevelRefillAction() : null;

    /// <summary>A skip-it saves a video: where that is free, there is nothing to ask.</summary>
    public IHintRefillAction CreateInLevelRefillAction() =>
        !noAdsProvider.HasFreeHelp && skipItPlacementProvider.IsSkipItAvailableAtPlacement(SkipItPlacementType.BuyHintOnLevel)
            ? container.Create<RefillHintInLevelBySkipItAction>()
            : container.Create<RefillHintInLevelByAdAction>();
}

/// <summary>A video for hints.</summary>
public sealed class RefillHintInLevelByAdAction(IAdsModule adsModule) : IHintRefillAction
{
    /// <summary>
    /// Returns before the video is over; the callback comes when Watch has its result.
    /// </summary>
    public void Refill(Action<HintRefillResult> callback) => Watch(callback).Forget();

    /// <summary>
    /// Only reports the outcome and adds no hints itself.
    /// </summary>
    async Task Watch(Action<HintRefillResult> callback) =>
        callback(new(await adsModule.RewardedAdsModule.Watch(HintsConstants.ClassicHintName, ERewardedShowPlacement.Hint), ECostType.Ad));
}
