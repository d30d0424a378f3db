using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

public enum EChainStepState
{
    Locked,
    /// <summary>It is next, after its pause.</summary>
    Waiting,
    Ready,
    Claimed,
}

/// <summary>The chain that runs, as it stands at this moment.</summary>
public sealed class ChainOfferController(ChainOfferParams parameters, ChainOffersStorage storage)
{
    public ChainOfferParams Parameters => parameters;
    public IReadOnlyList<ChainOfferRewardParams> Steps => parameters.OfferParams;
    public int CurrentIndex => storage.RewardsStatus.FindLastIndex(static status => status.IsRewardUnlocked);
    /// <summary>Until the chain ends.</summary>
    public TimeSpan Duration => Until(storage.FinishDateTimestamp);
    /// <summary>A step is ready that the player has not seen so.</summary>
    public bool HasNews => CurrentIndex != storage.LastShownAvailableIndex && GetState(CurrentIndex) == EChainStepState.Ready;

    public ChainOfferRewardStatus GetStatus(int step) => storage.RewardsStatus[step];

    public TimeSpan GetCooldownLeft(int step) => Until(GetStatus(step).AvailableTimestamp + Steps[step].CooldownMinutes * 60.0);

    public EChainStepState GetState(int step) => GetStatus(step) switch
    {
        { IsRewardClaimed: true } => EChainStepState.Claimed,
        { IsRewardUnlocked: false } => EChainStepState.Locked,
        _ => GetCooldownLeft(step) > TimeSpan.Zero ? EChainStepState.Waiting : EChainStepState.Ready,
    };

    static TimeSpan Until(double timestamp) => TimeSpan.FromSeconds(Math.Max(timestamp - TimeExtensions.GetNowTimestamp(), 0));
}
