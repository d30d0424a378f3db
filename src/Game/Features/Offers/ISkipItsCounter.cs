/*
 * Describes how skip-its are spent and how the first revive is remembered, with one class that
 * answers for both and holds no state.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Features.Offers;

public interface ISkipItsCounter
{
    /// <summary>The first one is a gift, and not used yet.</summary>
    bool IsFreeSkipItAvailable { get; }

    bool TrySpendSkipItsCount(int spendCount, bool ignoreFreeSkipIt);
}

public interface IFirstSkipItsReviveStatus
{
    bool IsFirstReviveShown { get; }

    void MarkFirstReviveAsShown();
}

[Unfinished("there are no skip-its yet")]
sealed class NoSkipIts : ISkipItsCounter, IFirstSkipItsReviveStatus
{
    public bool IsFreeSkipItAvailable => false;
    public bool IsFirstReviveShown => false;

    /// <summary>
    /// Refuses whatever the count, even 0, so the caller must not grant anything for it.
    /// </summary>
    public bool TrySpendSkipItsCount(int spendCount, bool ignoreFreeSkipIt) => false;
    /// <summary>
    /// Keeps nothing: IsFirstReviveShown is still false afterwards.
    /// </summary>
    public void MarkFirstReviveAsShown() { }
}
