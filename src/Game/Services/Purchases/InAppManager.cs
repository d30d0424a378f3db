using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Services;

public delegate void PurchaseSuccessDelegate(StoreOrder order, StoreProduct product, bool isRestored);

/// <summary>
/// The one way to buy something in the store. An order that is paid for goes to the processor of its product, once however often the store
/// delivers it, and is then confirmed.
/// </summary>
public partial class InAppManager : IStoreListener, ILateDisposable
{
    public const string NoInternet = "Internet is not available", OutOfStock = "There is none left today";

    readonly CancellationTokenSource m_life = new();

    /// <summary>Where the current purchase or restore was asked for.</summary>
    string m_placement = "auto_restore";

    /// <summary>The last one asked for, until the store has decided. One that was deferred is still here, but no longer in progress.</summary>
    Request? m_request;
    bool m_purchaseInProgress;

    public event Action? EventPurchasesUpdated, EventPurchasesInitialized;
    public event PurchaseSuccessDelegate? EventPurchasesSuccess;

    /// <summary>Tells the product's id and the reason.</summary>
    public event Action<string, string>? EventPurchasesFail;
    public event Action<string>? EventPurchasesInitializeFailed, EventSubscriptionUpdated;

    public bool IsActive => Config.m_isActive;

    /// <inheritdoc cref="IStoreController.Notice"/>
    public string? StoreNotice => Store.Notice;

    protected static CategoryLogger Logger => MetaLogger.Get(LogCategories.Iap);

    [Inject] protected InAppPurchaseConfig Config { get; private set; } = null!;
    [Inject] protected Container Container { get; private set; } = null!;
    [Inject] IStoreController Store { get; set; } = null!;
    [Inject] InAppUIPresenter Presenter { get; set; } = null!;
    [Inject] PurchaseAnalytics Analytics { get; set; } = null!;
    [Inject] protected PurchasesDataModel Purchases { get; private set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    /// <summary>Ends once the store has been asked, or the purchase was refused. How it goes is told to the callbacks.</summary>
    /// <param name="failAction">Is told the product's id and the reason.</param>
    public virtual async Task TryPurchaseProduct(string productId, string placement, Action<StoreProduct>? successAction = null,
        Action<string, string>? failAction = null, Dictionary<string, object?>? analyticsParams = null)
    {
        if (!IsActive)
        {
            Logger.Log("InAppManager is inactive!");
            return;
        }
        var isOnline = m_purchaseInProgress || !IsInitialized || await NetworkExtension.CheckInternetConnectionAsync(m_life.Token);
        if (FindRefusal(productId, isOnline) is { } reason)
        {
            failAction?.Invoke(productId, reason);
            if (!IsInitialized) Initialize();
            return;
        }

        var product = GetProduct(productId)!;
        Presenter.ShowLoadingScreen();
        (m_request, m_placement) = (new(productId, successAction, failAction, analyticsParams), placement);
        Analytics.SendStarted(Describe(product));
        SignalBus.Fire<InAppPurchaseStarted>();
        m_purchaseInProgress = true;
        Store.PurchaseProduct(product);
    }

    /// <summary>Has the store deliver again what the player owns for good.</summary>
    public virtual void RestorePurchases(Action<bool>? restoreAction, string placement)
    {
        if (!IsInitialized)
        {
            Presenter.ShowRestoreFailNotification();
            restoreAction?.Invoke(false);
            return;
        }
        if (!IsActive) return;
        m_placement = placement;
        SignalBus.Fire<InAppPurchaseStarted>();
        Presenter.ShowLoadingScreen();
        Store.RestoreTransactions((success, error) => OnTransactionsRestored(success, error, restoreAction));
    }

    public StoreProduct? GetProduct(string productId) => string.IsNullOrEmpty(productId) ? null : Store.GetProductById(productId);

    /// <param name="defaultPrice">A number of dollars, for as long as the store tells no price.</param>
    public virtual string GetPrice(StoreProduct? product, string defaultPrice, bool withCurrency = true)
    {
        var price = !IsInitialized || product?.Metadata is not { } metadata ? (withCurrency ? $"${defaultPrice.TrimStart('$')}" : defaultPrice)
            : withCurrency ? metadata.LocalizedPriceString
            : metadata.LocalizedPrice.ToString(CultureInfo.InvariantCulture);
        return price.Replace(',', '.');
    }

    public virtual string GetPrice(string productId, string defaultPrice, bool withCurrency = true) => GetPrice(GetProduct(productId), defaultPrice, withCurrency);

    public string GetPrice(InAppProductData product) => GetPrice(product.ProductInfo.AndroidId, product.DefaultPrice());

    /// <summary>The store has it, but not again today.</summary>
    public bool IsOutOfStock(string productId) => IsInitialized && GetProduct(productId) is { AvailableToPurchase: false };

    public string GetSubscriptionPrice() => GetPrice(Config.SubscriptionProductInfo.AndroidId, Config.SubscriptionDefaultPrice);

    public void LateDispose() => m_life.Cancel();

    protected virtual void OnTransactionsRestored(bool success, string? error, Action<bool>? restoreAction)
    {
        Logger.Log($"Transactions restored. {success}{(string.IsNullOrEmpty(error) ? "" : $" error: {error}")}");
        Log.Try(() => restoreAction?.Invoke(success));
        Presenter.HideLoadingScreen();
        if (success) Presenter.ShowRestoreSuccessNotification();
        else Presenter.ShowRestoreFailNotification();
        EventPurchasesUpdated?.Invoke();
        if (success) SignalBus.TryFire<PurchasesRestoredSignal>();
        m_placement = "";
        SignalBus.Fire<InAppPurchaseFinished>();
    }

    string? FindRefusal(string productId, bool isOnline) =>
        m_purchaseInProgress ? "Please wait, purchase in progress"
        : !IsInitialized ? "Purchasing is not initialized"
        : !isOnline ? NoInternet
        : !PurchaseProcessors.ContainsKey(productId) && !SubscriptionPurchaseProcessors.ContainsKey(productId) ? $"Processor for {productId} was not set!"
        : GetProduct(productId) is not { } product ? $"No product has id {productId}"
        : !product.AvailableToPurchase ? OutOfStock
        : null;

    PurchaseFacts Describe(StoreProduct product) => new(product, GetPrice(product, "5.99", withCurrency: false), m_placement,
        PurchaseProcessors.GetValueOrDefault(product.Id)?.Quantity ?? 1, m_request?.ProductId == product.Id ? m_request.AnalyticsParams : null);

    sealed record Request(string ProductId, Action<StoreProduct>? SuccessAction, Action<string, string>? FailAction, Dictionary<string, object?>? AnalyticsParams);
}
