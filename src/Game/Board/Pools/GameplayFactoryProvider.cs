using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Board;

/// <summary>Knows what the boards of the present mode are made of.</summary>
public sealed class GameplayFactoryProvider(LevelModeProvider levelModeProvider, LevelModes modes, DefaultGameplayFactory defaultGameplayFactory, Container container)
{
    readonly Dictionary<ELevelMode, IGameplayFactory> m_factories = [];

    public IGameplayFactory GetGameplayFactory()
    {
        var mode = levelModeProvider.GetCurrentLevelMode();
        if (!m_factories.TryGetValue(mode, out var factory)) m_factories[mode] = factory = modes[mode].Board?.Invoke(container) ?? defaultGameplayFactory;
        return factory;
    }

    /// <summary>A new factory of a class.</summary>
    public T GetGameplayFactory<T>() where T : IGameplayFactory => container.Create<T>();
}
