/*
 * Gives the shop tests a started game whose store and analytics are scripted. The constructor
 * binds both, lets the test's prepare change settings or bindings, and runs the game to its menu.
 * From then on a test moves time with Play or Skip, drives ScriptedStore and reads HeardEvents.
 * The store calls its listener within the call that asks for something, except that a purchase
 * waits until the test answers it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Shop;

/// <summary>The game at its menu, with a store that does what the test says, and an ear on what is reported.</summary>
sealed class TradingGame : IDisposable
{
    public TradingGame(TestFolder? folder = null, Action<TradingGame, Container>? prepare = null, string[]? features = null)
    {
        Game = new(folder, features: features, bindings: container =>
        {
            container.Rebind<IStoreController, ScriptedStore>().From(Store);
            container.Bind<IAnalyticsSender, HeardEvents>().From(Events);
            // Runs after the two bindings, so a test can replace them, and before the menu is
            // reached, so its settings count for the start.
            prepare?.Invoke(this, container);
        });
        Game.UntilMenu();
    }

    public StartedGame Game { get; }
    public ScriptedStore Store { get; } = new();
    public HeardEvents Events { get; } = new();

    public T Get<T>() => Game.Container.Resolve<T>();

    public void Play(double seconds)
    {
        // Runs whole frames until the time is reached, so it may end slightly past it, and runs
        // none for zero.
        for (var end = Game.Host.Time.Now + seconds; Game.Host.Time.Now < end;) Game.Host.Step();
    }

    /// <summary>Lets time pass, without a frame for each moment.</summary>
    public void Skip(TimeSpan time) => ((ManualClock)Game.Host.Time.Clock).Advance(time);

    public void Dispose() => Game.Dispose();
}

sealed class HeardEvents : List<AnalyticsEvent>, IAnalyticsSender
{
    public AnalyticsStatus SendStatus => AnalyticsStatus.Enabled;

    /// <summary>
    /// Gives one entry for each event of that name, in order, and null where the parameter is
    /// missing, so the count is that of the events.
    /// </summary>
    public List<object?> Get(string name, string parameter) => [.. this.Where(e => e.Name == name).Select(e => e.Parameters.GetValueOrDefault(parameter))];

    public void Initialize() { }

    public void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType) => Add(analyticsEvent);

    public void OnShareAnalyticsDataValueSet(AnalyticsStatus status) { }
}

/// <summary>Everything costs ten euros here, and no purchase is answered until the test does so.</summary>
sealed class ScriptedStore : IStoreController
{
    readonly Dictionary<string, StoreProduct> m_products = [];

    public IStoreListener Listener { get; private set; } = null!;
    public string? Notice => null;
    public bool IsOpen { get; set; } = true;
    public bool RefusesConfirmations { get; set; }
    public List<string> Owned { get; } = [];
    public List<string> Confirmations { get; } = [];

    /// <summary>
    /// The product must have been fetched before; an unknown id throws.
    /// </summary>
    public StoreOrder Order(string productId, string transaction = "", OrderState state = OrderState.Pending) => new(state, [m_products[productId]], transaction);

    public void Deliver(string productId, string transaction) => Listener.OnPurchasePending(Order(productId, transaction));

    public Task Connect(IStoreListener listener)
    {
        // The listener has to be kept before it is told of the connection, since it may fetch
        // products in reply, and those are answered through Listener.
        Listener = listener;
        if (IsOpen) listener.OnStoreConnected();
        else listener.OnStoreDisconnected("closed", isRetryable: false);
        return Task.CompletedTask;
    }

    public void FetchProducts(IReadOnlyList<ProductDefinition> definitions)
    {
        foreach (var definition in definitions) m_products[definition.Id] = new(definition, new("10,00 €", "EUR", 10));
        Listener.OnProductsFetched();
    }

    public void FetchPurchases() => Listener.OnPurchasesFetched(Owned.ConvertAll(id => Order(id, "old", OrderState.Confirmed)));

    public StoreProduct? GetProductById(string productId) => m_products.GetValueOrDefault(productId);

    public void PurchaseProduct(StoreProduct product) { }

    public void ConfirmPurchase(StoreOrder order)
    {
        Confirmations.Add(order.TransactionId);
        // A refusal also comes as OnPurchaseConfirmed, and only the order's Failed state tells it
        // apart.
        Listener.OnPurchaseConfirmed(order with { State = RefusesConfirmations ? OrderState.Failed : OrderState.Confirmed });
    }

    public void RestoreTransactions(Action<bool, string?> callback) => callback(true, null);
}
