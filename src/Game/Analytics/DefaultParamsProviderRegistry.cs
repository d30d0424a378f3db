using Zarnock.Engine.Composition;

namespace Zarnock.Game.Analytics;

/// <summary>Tells what every event carries that asks for it.</summary>
public interface IAnalyticsDefaultParamsProvider
{
    void FillParameters(IAnalyticsParamWriter writer);
}

/// <summary>Adds to the events of one name.</summary>
public interface IAnalyticsEventDecorator
{
    string EventName { get; }

    void FillParameters(IAnalyticsParamWriter writer);
}

/// <summary>Those who are asked, in this order.</summary>
public sealed class DefaultParamsProviderRegistry
{
    readonly List<IAnalyticsDefaultParamsProvider> m_providers = [];

    public IReadOnlyList<IAnalyticsDefaultParamsProvider> Providers => m_providers;

    public void RegisterProvider(IAnalyticsDefaultParamsProvider provider)
    {
        if (!m_providers.Contains(provider)) m_providers.Add(provider);
    }

    public void UnregisterProvider(IAnalyticsDefaultParamsProvider provider) => m_providers.Remove(provider);
}

/// <summary>Makes itself known when the game begins.</summary>
public abstract class AbstractAnalyticsDefaultParamsProvider : IAnalyticsDefaultParamsProvider, IInitializable
{
    [Inject] readonly DefaultParamsProviderRegistry m_registry = null!;

    public virtual void Initialize() => m_registry.RegisterProvider(this);

    public abstract void FillParameters(IAnalyticsParamWriter writer);
}
