using R3;

namespace Zarnock.Game.Events.Fireworks;

public interface IFireworksModule
{
    ReadOnlyReactiveProperty<bool> IsEventActiveReactiveProperty { get; }
    ReadOnlyReactiveProperty<bool> IsBoosterActive { get; }

    /// <summary>Where the last won level began to count; null if it did not.</summary>
    int? ProgressBeforeLevel { get; }

    void ActivateBooster();

    /// <summary>The levels that were counted go with it.</summary>
    void ResetBooster();
    void IncreaseProgress();
}
