/*
 * Describes the player and the device as a map from the form's field ids to text. The ids come
 * from the settings, the values from the device and the stored models at the moment of the call,
 * and numbers are written in the invariant culture so that they read alike from every device.
 */
using System.Globalization;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.App;

/// <summary>Collects what those who answer a player's question need to know.</summary>
public sealed class UserInfoCreator(GeoData geoData, EndlessStorageModel endlessStorageModel, UserPurchaseModel userPurchaseModel,
    StatisticsStorageModel statisticsStorageModel)
{
    public Dictionary<string, string> CreateUserCustomFields()
    {
        var (ids, device) = (GameSettings.Get<UserInfoConfig>(), Device.Current);
        // The ids in the settings must differ from each other: with the same id twice, the later
        // value replaces the earlier one without an error.
        return new()
        {
            [ids.DeviceId] = device.Id.CompressToBase64(),
            [ids.OperatingSystem] = device.OperatingSystem,
            [ids.Device] = $"{device.Name} {device.Model}",
            [ids.AppVersion] = device.AppVersion,
            [ids.Country] = geoData.Country ?? "",
            [ids.Purchases] = DescribePurchases(),
            [ids.EndlessLevel] = endlessStorageModel.CurrentLevelNumber.ToString(CultureInfo.InvariantCulture),
            [ids.LevelsCompleted] = statisticsStorageModel.Data.Statistics.LevelsCompleted.ToString(CultureInfo.InvariantCulture),
        };
    }

    /// <summary>
    /// Whether advertisements are off comes from the preferences and not from the list of
    /// purchases, so that line is there even when the list is empty.
    /// </summary>
    string DescribePurchases() => $"No Ads: {Preferences.GetInt(PurchasesData.NoAdsPreference) == 1}\n" + string.Concat(userPurchaseModel.Data.PurchasingData.Select(
        purchase => string.Create(CultureInfo.InvariantCulture, $"ProductId: {purchase.PurchaseID}, Price: {purchase.Price}, Data: {purchase.Date}\n")));
}
