using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[StoredAs("Zarnock.Purchases.PurchasesDataModel")]
public sealed class PurchasesDataModel : DataModel<PurchasesData>, IAutoBindDataModel, IAutoLoadDataModel
{
    [Inject] ISaveService SaveService { get; set; } = null!;

    /// <summary>Switches advertisements off for good, here and in the preference.</summary>
    public void KeepNoAds()
    {
        if (Data.NoAds) return;
        Preferences.SetInt(PurchasesData.NoAdsPreference, 1);
        Data.NoAds = true;
        Save();
    }

    /// <summary>Gives what was paid for and never given. False when there is no such thing.</summary>
    public bool TryClaim(string productId, Action give)
    {
        if (!Data.UnclaimedProducts.Contains(productId)) return false;
        give();
        Data.UnclaimedProducts.Remove(productId);
        Save();
        return true;
    }

    /// <summary>The store forgets an order as soon as it is confirmed: what became of it can't wait for the next write-out.</summary>
    protected override void SaveLoaded()
    {
        base.SaveLoaded();
        SaveService.ApplyChanges();
    }
}
