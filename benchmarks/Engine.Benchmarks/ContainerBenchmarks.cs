/*
 * Registers the same four services in the engine's Container and in Microsoft's ServiceProvider,
 * and resolves them in loops. Top needs a Middle, which needs a Bottom, and also a Shared. One
 * pair of benchmarks times that whole chain, the other Shared alone.
 */
using Microsoft.Extensions.DependencyInjection;
using Zarnock.Engine.Composition;

namespace Zarnock.Engine.Benchmarks;

/// <summary>100,000 resolutions of a service that needs a service that needs a service, beside the library's own container.</summary>
public class ContainerBenchmarks
{
    /// <summary>
    /// The time reported is that of the whole loop, as no OperationsPerInvoke divides it.
    /// </summary>
    const int Count = 100_000;

    public interface ITop;
    /// <summary>
    /// Reading the parameters in a property makes the compiler store them, so a resolved object
    /// really holds what it was given.
    /// </summary>
    public sealed class Top(Middle middle, Shared shared) : ITop { public object Parts => (middle, shared); }
    public sealed class Middle(Bottom bottom) { public object Part => bottom; }
    public sealed class Bottom;
    public sealed class Shared;

    readonly Container m_container = new();
    readonly ServiceProvider m_library = new ServiceCollection()
        .AddTransient<ITop, Top>().AddTransient<Middle>().AddTransient<Bottom>().AddSingleton<Shared>().BuildServiceProvider();

    public ContainerBenchmarks()
    {
        m_container.Bind<ITop, Top>().PerRequest();
        m_container.Bind<Middle>().PerRequest();
        m_container.Bind<Bottom>().PerRequest();
        // Bound without PerRequest, as the counterpart of AddSingleton; the other three match
        // AddTransient.
        m_container.Bind<Shared>();
    }

    [Benchmark(Baseline = true)]
    public object? Library()
    {
        object? last = null;
        for (var i = 0; i < Count; i++) last = m_library.GetRequiredService<ITop>();
        return last;
    }

    [Benchmark]
    public object? Container()
    {
        object? last = null;
        for (var i = 0; i < Count; i++) last = m_container.Resolve<ITop>();
        return last;
    }

    [Benchmark]
    public object? LibrarySingle()
    {
        object? last = null;
        for (var i = 0; i < Count; i++) last = m_library.GetRequiredService<Shared>();
        return last;
    }

    [Benchmark]
    public object? ContainerSingle()
    {
        object? last = null;
        for (var i = 0; i < Count; i++) last = m_container.Resolve<Shared>();
        return last;
    }
}
