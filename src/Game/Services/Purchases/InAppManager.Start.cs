/*
 * Connects to the store through a chain of callbacks. Initialize starts ConnectAsync, which waits
 * for the internet, defines the processors and connects; then OnStoreConnected asks for the
 * products and OnProductsFetched for the purchases. The answer about purchases completes the
 * initialization even when it is a failure, while a failure before that ends the attempt and lets
 * Initialize be called again. m_isInitializing and IsInitialized guard against two attempts at
 * once.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

// Connecting: first the store, then its products, then what the player owns of them.
public partial class InAppManager
{
    bool m_isInitializing;

    public bool IsInitialized { get; private set; }

    protected Dictionary<string, IPurchaseProcessor> PurchaseProcessors { get; } = [];
    protected Dictionary<string, ISubscriptionPurchaseProcessor> SubscriptionPurchaseProcessors { get; } = [];

    /// <summary>After a failure it can be tried again.</summary>
    public void Initialize()
    {
        if (!m_isInitializing && !IsInitialized && IsActive) ConnectAsync().Forget();
    }

    public virtual void AddPurchaseProcessor(IPurchaseProcessor processor, params IEnumerable<ProductInfo> products)
    {
        // Products with a blank id are passed over. Here a later processor replaces an earlier one
        // for the same id; an override may decide otherwise.
        foreach (var product in Named(products)) PurchaseProcessors[product.AndroidId] = processor;
    }

    public virtual void AddSubscriptionPurchaseProcessor(ISubscriptionPurchaseProcessor processor, params IEnumerable<ProductInfo> products)
    {
        foreach (var product in Named(products)) SubscriptionPurchaseProcessors[product.AndroidId] = processor;
    }

    protected virtual void DefinePurchaseProcessors()
    {
        AddPurchaseProcessor(Container.Resolve<NoAdsProcessor>(), Config.NoAdsProductInfo);
        AddPurchaseProcessor(Container.Resolve<ProductPurchaseProcessor>(), Config.Products);
        AddSubscriptionPurchaseProcessor(Container.Resolve<SubscriptionProcessor>(), Config.SubscriptionProductInfo);
    }

    void IStoreListener.OnStoreConnected()
    {
        // An id that is in several places is asked for once, with the type of its first entry, and
        // Config.Products comes first.
        var products = Named([.. Config.Products, Config.NoAdsProductInfo, Config.SubscriptionProductInfo]).DistinctBy(product => product.AndroidId).ToList();
        foreach (var product in products) Logger.Log($"Purchase AddProduct! product={product}");
        Store.FetchProducts(products.ConvertAll(product => new ProductDefinition(product.AndroidId, product.ProductType)));
    }

    void IStoreListener.OnStoreDisconnected(string message, bool isRetryable)
    {
        Logger.LogWarning($"StoreController: disconnected; {message}");
        // A disconnection that can be retried leaves the attempt open.
        if (!isRetryable) FailInitialization(message);
    }

    void IStoreListener.OnProductsFetched() => Store.FetchPurchases();

    void IStoreListener.OnProductsFetchFailed(string reason) => FailInitialization(reason);

    void IStoreListener.OnPurchasesFetched(IReadOnlyList<StoreOrder> orders)
    {
        var owned = orders.Where(order => order.State == OrderState.Confirmed).ToList();
        owned.ForEach(Remember);
        // Comes before the grants: until IsInitialized is true, Describe would report the default
        // price instead of the store's.
        CompleteInitialization();
        // Count is used for its effect: it runs GrantOwned on each order, where Any would stop at
        // the first success. One save then covers them all.
        if (owned.Count(GrantOwned) > 0) Purchases.Save();
    }

    void IStoreListener.OnPurchasesFetchFailed(string message)
    {
        Logger.LogWarning($"StoreController: purchases can't be fetched; {message}");
        // The products are known by now, so the player can buy even without the list of past
        // purchases.
        CompleteInitialization();
    }

    static IEnumerable<ProductInfo> Named(IEnumerable<ProductInfo> products) => products.Where(product => !string.IsNullOrWhiteSpace(product.AndroidId));

    async Task ConnectAsync()
    {
        // Set before the first await, so that a second Initialize is turned away while this one
        // waits for the internet.
        m_isInitializing = true;
        Logger.Log("Purchases Init Started!");
        await NetworkExtension.AwaitInternetConnectionAsync(m_life.Token);
        try
        {
            // Has to precede the connection, as GrantOwned and Grant look processors up by product
            // id. Inside the try, so that an error here ends as a failed initialization.
            DefinePurchaseProcessors();
            await Store.Connect(this);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Logger.LogError($"StoreController: Connect failed with {e}");
            FailInitialization(e.Message);
        }
    }

    /// <summary>What the store says is the player's for good, and the game doesn't know of: after a new installation.</summary>
    bool GrantOwned(StoreOrder order)
    {
        if (order.GetProduct() is not { Type: ProductType.NonConsumable } product || IsOwned(product)) return false;
        // Without a processor the product isn't marked as owned, so a later fetch can still grant
        // it.
        if (!PurchaseProcessors.TryGetValue(product.Id, out var processor)) return false;
        processor.ProcessPurchase(product);
        Purchases.Data.PurchasedNonConsumableProducts.Add(product.Id);
        Analytics.SendFinished(Describe(product) with { CustomParameters = null }, order);
        return true;
    }

    void CompleteInitialization()
    {
        // RecoverDuplicate fetches purchases again in a running session, and the event must not be
        // raised a second time.
        if (IsInitialized) return;
        (m_isInitializing, IsInitialized) = (false, true);
        EventPurchasesInitialized?.Invoke();
    }

    void FailInitialization(string reason)
    {
        // A disconnection after the initialization ends here and leaves IsInitialized true.
        if (!m_isInitializing) return;
        Logger.LogWarning($"StoreController: initialization failed; reason: {reason}");
        // Cleared before the event, so that a listener can call Initialize again at once.
        m_isInitializing = false;
        EventPurchasesInitializeFailed?.Invoke(reason);
        Analytics.SendInitFailed();
    }
}
