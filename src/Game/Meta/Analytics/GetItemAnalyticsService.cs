using Zarnock.Engine;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Meta;

/// <summary>Reports what the player got, and how it was paid.</summary>
[Unfinished("nothing is sent")]
public sealed class GetItemAnalyticsService
{
    public void SendGetItemAnalyticsEvent(string itemType, string itemId, ECostType costType, int qty, string placement, string productId) { }
}
