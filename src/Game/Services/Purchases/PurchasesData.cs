using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class PurchasesData
{
    /// <summary>The preference that is 1 once the player has bought the end of advertisements. Older versions knew nothing else.</summary>
    public const string NoAdsPreference = "no_ads";

    /// <summary>As the store last told it.</summary>
    public bool HasSubscription { get; set; }

    /// <summary>Advertisements are off for good.</summary>
    public bool NoAds { get; set; }
    public List<string> PurchasedNonConsumableProducts { get; set; } = [];

    /// <summary>The newest orders that were granted, oldest first.</summary>
    public List<string> GrantedTransactionIds { get; set; } = [];

    /// <summary>Paid for outside of the shop, when nobody waited for it any more. Whoever sells such a product gives it as soon as that is possible.</summary>
    public List<string> UnclaimedProducts { get; set; } = [];
}

/// <summary>Takes over what older versions kept as a preference.</summary>
public sealed class PurchaseDataModelMigration(PurchasesDataModel purchases) : AbstractMigration
{
    protected override void Execute()
    {
        if (Preferences.GetInt(PurchasesData.NoAdsPreference) == 1) purchases.KeepNoAds();
        Completed = true;
    }
}
