using R3;

namespace Zarnock.Game.Features.Offers;

/// <summary>The player's skip-its.</summary>
public interface ISkipItsCounter
{
    ReadOnlyReactiveProperty<int> SkipItsCountReactive { get; }
    /// <summary>The first time costs none.</summary>
    bool IsFreeSkipItAvailable { get; }

    /// <summary>False, and nothing changes, when there are too few.</summary>
    bool TrySpendSkipItsCount(int spendCount, bool ignoreFreeSkipIt);

    void AddSkipItsCount(int count);
}
