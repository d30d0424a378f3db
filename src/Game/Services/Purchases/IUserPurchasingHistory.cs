using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>What the player has bought.</summary>
[Unfinished("the history itself")]
public interface IUserPurchasingHistory
{
    /// <summary>Ties the history to this device.</summary>
    void Initialize();
}

[Unfinished("no purchases are known")]
public sealed class UserPurchaseHistory : IUserPurchasingHistory
{
    public void Initialize() { }
}

/// <summary>Keeps the history in step with that of the remote service.</summary>
[Unfinished("there is nothing to keep in step")]
public sealed class PurchaseHistorySynchronizer
{
    public void Initialize() { }
}
