/*
 * Answers where skip-its can be used as payment and how many are needed, and handles a hint refill
 * paid with them. Each answer given here is a refusal, so a caller goes on as if there were no
 * such payment.
 */
using Zarnock.Engine;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Offers;

/// <summary>What the player can pay for without a video. Settings hold the numbers.</summary>
public enum SkipItPlacementType
{
    Default = -1,
    Revive = 0,
    BuyHintOnLevel = 1,
}

public interface ISkipItPlacementProvider
{
    bool IsSkipItAvailableAtPlacement(SkipItPlacementType placementType);

    /// <summary>False, and −1, where nothing can be paid so.</summary>
    bool TryGetSkipItsNeededCount(SkipItPlacementType placementType, out int count);
}

[Unfinished("nothing can be paid so yet")]
public sealed class SkipItPlacementProvider : ISkipItPlacementProvider
{
    public bool IsSkipItAvailableAtPlacement(SkipItPlacementType placementType) => false;

    public bool TryGetSkipItsNeededCount(SkipItPlacementType placementType, out int count)
    {
        // The out value must be set on refusal too; −1 cannot be taken for a price of 0.
        count = -1;
        return false;
    }
}

[Unfinished("the question whether to pay: it is always declined")]
public sealed class RefillHintInLevelBySkipItAction : IHintRefillAction
{
    /// <summary>
    /// Calls back before it returns, so the caller must be ready for the answer when it asks.
    /// </summary>
    public void Refill(Action<HintRefillResult> callback) => callback(new(false, ECostType.SkipIt));
}
