using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[StoredAs("Zarnock.Purchases.PurchasesDataModel")]
public sealed class PurchasesDataModel : DataModel<PurchasesData>, IAutoBindDataModel, IAutoLoadDataModel
{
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
}
