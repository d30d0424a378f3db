using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Board;

/// <summary>Knows what the boards of the present mode are made of.</summary>
[Unfinished("solitaire and picture clues have cells and words of their own")]
public sealed class GameplayFactoryProvider(LevelModeProvider levelModeProvider, DefaultGameplayFactory defaultGameplayFactory, Container container)
{
    public IGameplayFactory GetGameplayFactory() => levelModeProvider.GetCurrentLevelMode() switch
    {
        _ => defaultGameplayFactory,
    };

    /// <summary>A new factory of a class.</summary>
    public T GetGameplayFactory<T>() where T : IGameplayFactory => container.Create<T>();
}
