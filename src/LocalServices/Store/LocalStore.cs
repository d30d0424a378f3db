/*
 * Plays the part of an app store on this machine, with its book of sales in store.json. Connect
 * comes first, since it sets the listener and reads the book; then FetchProducts, since GetOrders
 * describes only sales of products fetched before. PurchaseProduct opens a checkout; Sell writes
 * down what is taken and delivers it as pending, and ConfirmPurchase marks it as confirmed or used
 * up. The listener is answered by Answers.Later rather than within the call that asked. Once the
 * book is read, its changes go through TryWrite.
 */
using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

/// <summary>
/// A store that takes no money, and says so; what is used up it gives once a day. In all else it is a store: it asks before it sells, keeps a book of
/// what the player owns, and delivers an order until the game has confirmed it. Its prices are those that the game's catalogues propose.
/// </summary>
public sealed class LocalStore(UIManager uiManager, InAppShopProvider shopProvider, InAppProductsConfig productsConfig, InAppVisualProvider visualProvider,
    NoAdsProvider noAdsProvider, VipSubscriptionOfferProvider vipProvider, InAppPurchaseConfig purchaseConfig, GameTime time) : IStoreController
{
    const float UsualPrice = 0.99f, SubscriptionPrice = 5.99f;

    readonly Dictionary<string, StoreProduct> m_products = [];
    /// <summary>
    /// Not changed in place: TryWrite puts a new list here after the file is written, so a failed
    /// write leaves the old sales in force.
    /// </summary>
    List<Sale> m_book = [];
    IStoreListener m_listener = null!;

    public static string BookPath => Path.Combine(Folders.Persistent, "store.json");

    public string Notice => "store.notice";

    int Today => DateOnly.FromDateTime(time.LocalNow).DayNumber;

    public async Task Connect(IStoreListener listener)
    {
        m_listener = listener;
        m_book = SafeFile.Read(BookPath, static content => JsonConvert.DeserializeObject<List<Sale>>(Encoding.UTF8.GetString(content))!) ?? [];
        await Wait.NextFrame();
        listener.OnStoreConnected();
    }

    public void FetchProducts(IReadOnlyList<ProductDefinition> definitions) => Answers.Later(() =>
    {
        foreach (var definition in definitions)
        {
            // The cast rounds to seven digits, so 0.99f becomes exactly 0.99, and the invariant
            // culture writes "$0.99" with a point in any country.
            var price = (decimal)FindPrice(definition.Id);
            m_products[definition.Id] = new(definition, new(string.Create(CultureInfo.InvariantCulture, $"${price:F2}"), "USD", price));
        }
        m_listener.OnProductsFetched();
    });

    public void FetchPurchases() => Answers.Later(() =>
    {
        var orders = GetOrders();
        m_listener.OnPurchasesFetched(orders);
        foreach (var order in orders.Where(order => order.State == OrderState.Pending)) m_listener.OnPurchasePending(order);
    });

    public StoreProduct? GetProductById(string productId) => m_products.GetValueOrDefault(productId) is { } product
        ? product with { AvailableToPurchase = product.Type != ProductType.Consumable || !IsHadToday(productId) }
        : null;

    public void PurchaseProduct(StoreProduct product)
    {
        // Catches what is owned for good, and also a consumable whose sale still waits for its
        // confirmation.
        if (m_book.Exists(sale => !sale.IsUsedUp && sale.ProductId == product.Id))
        {
            Refuse(product, PurchaseFailureReason.DuplicateTransaction);
            return;
        }
        var goods = FindInShop(product.Id);
        var data = new CheckoutData(product.Metadata!.LocalizedPriceString, goods, visualProvider.GetVisualInfo("shop", goods?.Id ?? "") ?? InAppProductVisualInfo.Parcel,
            OnAnswer);
        // A checkout that can't be shown counts as refused, or the purchase would stay without an
        // answer.
        uiManager.ShowPanel(new CheckoutTemplate(), data).Completed += (_, isShown) =>
        {
            if (!isShown) data.Answer(false);
        };

        void OnAnswer(bool isTaken)
        {
            if (isTaken) Sell(product);
            else Refuse(product, PurchaseFailureReason.UserCancelled);
        }
    }

    public void ConfirmPurchase(StoreOrder order)
    {
        // What is used up leaves the book when its day is over, and can be had again.
        var isUsedUp = order.GetProduct()?.Type is null or ProductType.Consumable;
        // The filter sees each sale as it was before, so the one confirmed now stays. A consumable
        // sold and confirmed on day 100 is kept as used up, and goes at the first confirmation
        // from day 101 on. If the write fails, the sale stays unconfirmed, and the next
        // FetchPurchases delivers it again.
        var isKept = TryWrite(m_book.Where(sale => !sale.IsUsedUp || sale.Day >= Today)
            .Select(sale => sale.TransactionId == order.TransactionId ? sale with { IsConfirmed = true, IsUsedUp = isUsedUp } : sale));
        Answers.Later(() => m_listener.OnPurchaseConfirmed(order with { State = isKept ? OrderState.Confirmed : OrderState.Failed }));
    }

    public void RestoreTransactions(Action<bool, string?> callback) => Answers.Later(() =>
    {
        // Confirmed orders are delivered as pending too, so that the game handles them once more;
        // what is used up is not among them.
        foreach (var order in GetOrders()) m_listener.OnPurchasePending(order with { State = OrderState.Pending });
        callback(true, null);
    });

    static StoreOrder Describe(Sale sale, StoreProduct product)
    {
        // Text within text: "Payload" holds JSON whose "json" holds the record with orderId and
        // productId, so a reader has to parse three times.
        var record = JsonConvert.SerializeObject(new Dictionary<string, string> { ["orderId"] = sale.TransactionId, ["productId"] = product.Id });
        return new(sale.IsConfirmed ? OrderState.Confirmed : OrderState.Pending, [product], sale.TransactionId, Wrap("Payload", Wrap("json", record)))
        {
            Subscription = product.Type == ProductType.Subscription ? new(product.Id, IsSubscribed: true) : null,
        };

        static string Wrap(string name, string json) => JsonConvert.SerializeObject(new Dictionary<string, string> { [name] = json });
    }

    /// <summary>
    /// Sales of products that were not fetched are left out, or the lookup would throw.
    /// </summary>
    List<StoreOrder> GetOrders() => [.. m_book.Where(sale => !sale.IsUsedUp && m_products.ContainsKey(sale.ProductId)).Select(sale => Describe(sale, m_products[sale.ProductId]))];

    void Sell(StoreProduct product)
    {
        var sale = new Sale(Guid.NewGuid().ToString("N"), product.Id) { Day = Today };
        // Written down before it is delivered: a sale that can't be kept is refused, so the game
        // gets nothing that the book does not know.
        if (TryWrite(m_book.Append(sale))) Answers.Later(() => m_listener.OnPurchasePending(Describe(sale, product)));
        else Refuse(product, PurchaseFailureReason.PurchasingUnavailable);
    }

    void Refuse(StoreProduct product, PurchaseFailureReason reason) =>
        Answers.Later(() => m_listener.OnPurchaseFailed(new(OrderState.Failed, [product]) { FailureReason = reason }));

    /// <summary>When the clock has gone back, what was had on a later day counts for today, and for no other.</summary>
    bool IsHadToday(string productId)
    {
        // A sale of day 105, seen on day 103, becomes one of day 103: it counts today, and no
        // longer on day 104.
        if (m_book.Exists(sale => sale.Day > Today)) TryWrite(m_book.Select(sale => sale with { Day = Math.Min(sale.Day, Today) }));
        return m_book.Exists(sale => sale.ProductId == productId && sale.Day >= Today);
    }

    bool TryWrite(IEnumerable<Sale> sales)
    {
        try
        {
            var book = sales.ToList();
            SafeFile.Write(BookPath, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(book, Formatting.Indented)));
            m_book = book;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(new(LogSeverity.Warning, $"The store can't keep its book: {e.Message}", e));
            return false;
        }
    }

    InAppProductData? FindInShop(string productId) =>
        shopProvider.GetProductsForSale().Concat([noAdsProvider.GetProduct(), vipProvider.GetShopProduct()]).FirstOrDefault(product => product.ProductInfo.AndroidId == productId);

    /// <summary>
    /// The shop's price goes first, then the one in the products' configuration; without either it
    /// is 5.99 for the configured subscription and 0.99 for the rest.
    /// </summary>
    float FindPrice(string productId) =>
        (FindInShop(productId)?.DefaultPriceData ?? Array.Find(productsConfig.Data, data => data.ProductInfo.AndroidId == productId)?.DefaultPrice)?.DefaultFloatPrice()
        ?? (productId == purchaseConfig.SubscriptionProductInfo.AndroidId ? SubscriptionPrice : UsualPrice);

    sealed record Sale(string TransactionId, string ProductId, bool IsConfirmed = false)
    {
        /// <summary>Local days, counted from the first of all.</summary>
        public int Day { get; init; }
        public bool IsUsedUp { get; init; }
    }
}
