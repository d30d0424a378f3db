using R3;

namespace Zarnock.Game.Services;

/// <summary>The history of purchases as a remote service keeps it.</summary>
public interface IUserPurchasingHistory
{
    ReadOnlyReactiveProperty<bool> IsInitialized { get; }

    /// <summary>Ties the history to this device.</summary>
    void Initialize();

    void SetPurchases(PurchasingInfo[]? purchases, Action<bool>? successCallback = null);

    /// <summary>Null when the service tells none.</summary>
    Task<PurchasingInfo[]?> GetPurchases();
}
