/*
 * Pins down how OrderedEvent and its variants with a context or a value order, change and end
 * their callbacks. Subscribe registers a callback that logs its name in m_calls; Invoke empties
 * that log, raises the event and returns the names joined by spaces, so a test compares a raise
 * with one string. xUnit creates a new instance for each test, so neither event nor log carries
 * over.
 */
namespace Halvane.Tests.Events;

public sealed class OrderedEventTests
{
    readonly OrderedEvent m_event = new();
    readonly List<string> m_calls = [];

    Action Subscribe(string name, int order = 0, Action? also = null)
    {
        Action callback = () =>
        {
            m_calls.Add(name);
            also?.Invoke();
        };
        m_event.Subscribe(callback, order);
        return callback;
    }

    string Invoke()
    {
        m_calls.Clear();
        m_event.Invoke();
        return string.Join(" ", m_calls);
    }

    [Fact]
    public void Calls_in_the_order_of_the_keys_then_of_subscription()
    {
        Subscribe("a", 10);
        Subscribe("b");
        var c = Subscribe("c", 10);
        Subscribe("d", -5);
        Subscribe("e", 5);
        // The keys are -5, 0, 5, 10 and 10; a comes before c because it subscribed first.
        Assert.Equal("d b e a c", Invoke());
        m_event.Unsubscribe(c);
        Assert.Equal("d b e a", Invoke());
    }

    [Fact]
    public void A_raise_ends_with_the_callbacks_it_began_with()
    {
        Action? b = null;
        Subscribe("a", 0, () =>
        {
            // Makes its change in the first raise only: b belongs to that raise and is still
            // called, while new, despite its lower key, waits for the next one.
            if (b is null) return;
            m_event.Unsubscribe(b);
            b = null;
            Subscribe("new", -1);
        });
        b = Subscribe("b");
        Subscribe("c", 1);
        Assert.Equal("a b c", Invoke());
        Assert.Equal("new a c", Invoke());

        Subscribe("last", 0, m_event.Release);
        Assert.Equal("new a last c", Invoke());
        Assert.False(m_event.HasSubscribers);
    }

    [Fact]
    public void An_exception_ends_the_raise_and_reaches_the_raiser()
    {
        Subscribe("a");
        var thrower = Subscribe("b", 0, () => throw new FormatException());
        Subscribe("c");
        Assert.Throws<FormatException>(Invoke);
        // The name is logged before the exception is thrown, so b is listed and c is not.
        Assert.Equal(["a", "b"], m_calls);
        m_event.Unsubscribe(thrower);
        Assert.Equal("a c", Invoke());
    }

    [Fact]
    public void A_callback_subscribes_once()
    {
        var a = Subscribe("a");
        Assert.Throws<InvalidOperationException>(() => m_event.Subscribe(a, 5));
        m_event.Unsubscribe(a);
        Assert.Throws<InvalidOperationException>(() => m_event.Unsubscribe(a));
        Assert.Throws<ArgumentNullException>("callback", () => m_event.Subscribe(null!));
    }

    [Fact]
    public void A_context_passes_from_one_to_the_next()
    {
        var widths = new OrderedEvent<int>();
        widths.Subscribe((ref int width) => width *= 2, 1);
        widths.Subscribe((ref int width) => width += 1);
        var context = 3;
        widths.Invoke(ref context);
        // Key 0 runs before key 1: 3 + 1 = 4, then 4 * 2 = 8. The order of subscription would give
        // 7.
        Assert.Equal(8, context);

        var values = new OrderedValueEvent<int>();
        var sum = 0;
        values.Subscribe(value => sum += value);
        values.Invoke(5);
        Assert.Equal(5, sum);
    }
}
