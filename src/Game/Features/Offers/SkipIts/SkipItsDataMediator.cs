/*
 * Lets the game spend and add skip-its without touching the saved model. The rule of the free use
 * is kept here, while booking, saving and publishing are left to the model.
 */
using R3;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

public interface IFirstSkipItsReviveStatus
{
    bool IsFirstReviveShown { get; }

    void MarkFirstReviveAsShown();
}

public sealed class SkipItsDataMediator(SkipItDataModel model, SkipItModuleProvider provider) : ISkipItsCounter, IFirstSkipItsReviveStatus, IPreLoadInit
{
    public ReadOnlyReactiveProperty<int> SkipItsCountReactive => model.SkipItsCountReactive;
    public bool IsFreeSkipItAvailable => provider.IsFreeSkipItIncluded && !model.Data.FreeSkipItUsed;
    public bool IsFirstReviveShown => model.Data.IsFirstReviveShown;
    public int Order => 0;

    /// <summary>Gives the first ones, once.</summary>
    public void PostLoadInit()
    {
        if (!provider.IsEnabled || model.Data.IsFeatureStarted) return;
        // Set first, so that the save inside SetSkipItsCount stores the flag together with the
        // count.
        model.Data.IsFeatureStarted = true;
        model.SetSkipItsCount(provider.GetDefaultCounter());
    }

    public bool TrySpendSkipItsCount(int spendCount, bool ignoreFreeSkipIt)
    {
        // The free use goes before any payment, whatever the price, and books nothing as spent.
        if (IsFreeSkipItAvailable && !ignoreFreeSkipIt)
        {
            model.Data.FreeSkipItUsed = true;
            model.Save();
            return true;
        }
        // A negative price would add skip-its. A price of 0 passes and leaves the count as it is.
        if (spendCount < 0 || spendCount > model.Data.SkipItsCount) return false;
        AddSkipItsCount(-spendCount);
        return true;
    }

    public void AddSkipItsCount(int count) => model.SetSkipItsCount(model.Data.SkipItsCount + count);

    public void MarkFirstReviveAsShown()
    {
        model.Data.IsFirstReviveShown = true;
        model.Save();
    }
}
