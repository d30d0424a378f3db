/*
 * Answers that no subscription is available, whatever the player's state.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Services;

[Unfinished("there is no subscription yet")]
public sealed class VipSubscriptionOfferProvider
{
    public bool IsModuleEnabledAndAvailable => false;
}
