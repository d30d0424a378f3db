using R3;

namespace Zarnock.Game.App;

/// <summary>A part of the loading that comes after the waiters and tells how far it is.</summary>
public interface IAppSubLoader : IOrder
{
    /// <summary>From 0 to 1.</summary>
    ReadOnlyReactiveProperty<float> LoadingProgress { get; }

    AbstractCommand? GetLoader();
}
