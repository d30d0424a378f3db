/*
 * Collects what goes to the support desk with a player's message: a map of form fields and a list
 * of files read into memory. The fields also hold the sum spent, from which the settings choose
 * the player's category. The chat gets the same fields through GetConversationFields, while
 * CreateAttachmentsFiles first writes the reports that do not exist yet to disk and then loads
 * them just as it does the log.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>Gathers what the support desk needs to know of a player.</summary>
public sealed class ZendeskDataGenerator(GeoData geoData, UserPurchaseModel purchases, StatisticsStorageModel statistics, EndlessStorageModel endless,
    ZendeskSupportConfig config)
{
    /// <summary>The fields of the desk's form.</summary>
    public const string DeviceIdFieldId = "1001", DeviceOsFieldId = "1002", DeviceFieldId = "1003", AppVersionFieldId = "1004", CountryFieldId = "1005",
        PurchasingFieldId = "1006", CurrentLevelFieldId = "1007", TotalLevelsCompletedFieldId = "1008", PlayerCategoryFieldId = "1009",
        TotalCostFieldId = "1010", CloudUserIdFieldId = "1011", AppsFlyerIdFieldId = "1012";

    const string NoAdsPrefsKey = "no_ads";
    /// <summary>
    /// The preference only says yes or no and holds no price, so this amount stands for it in the
    /// total.
    /// </summary>
    const float NoAdsCost = 5;

    /// <summary>
    /// Tickets are read back by some of these ids: ZendeskTicket takes the system, country and
    /// version from them, and FindTicketByDeviceId searches for the device id. That id therefore
    /// goes in just as the device gives it.
    /// </summary>
    public Dictionary<string, string> GetInvisibleCustomFields()
    {
        var (device, hasNoAds, bought) = (Device.Current, Preferences.GetInt(NoAdsPrefsKey) == 1, purchases.Data.PurchasingData);
        // With advertisements off and purchases of 2 and 3.5 the total is 5 + 2 + 3.5 = 10.5. If
        // the categories end at 10 and 20, the player is in the second.
        var total = (hasNoAds ? NoAdsCost : 0) + bought.Sum(purchase => purchase.Price);
        var lines = bought.Select(purchase => FormattableString.Invariant($"ProductId: {purchase.PurchaseID}, Price: {purchase.Price}, Data: {purchase.Date}\n"));
        return new()
        {
            [DeviceIdFieldId] = device.Id,
            [DeviceOsFieldId] = device.OperatingSystem,
            [DeviceFieldId] = $"{device.Name} {device.Model}",
            [AppVersionFieldId] = device.AppVersion,
            [CountryFieldId] = geoData.Country ?? "",
            [PurchasingFieldId] = $"No Ads: {hasNoAds}\n{string.Concat(lines)}",
            [CurrentLevelFieldId] = endless.CurrentLevelNumber.ToString(CultureInfo.InvariantCulture),
            [TotalLevelsCompletedFieldId] = statistics.Data.Statistics.LevelsCompleted.ToString(CultureInfo.InvariantCulture),
            [PlayerCategoryFieldId] = config.GetPlayerCategoryByCost(total),
            [TotalCostFieldId] = total.ToString(CultureInfo.InvariantCulture),
            [CloudUserIdFieldId] = "",
            // Those who tell where players come from know an installation by the same id.
            [AppsFlyerIdFieldId] = device.Id,
        };
    }

    /// <summary>
    /// A dictionary of strings cannot be passed as one of objects, so the entries are copied into
    /// the type that ISupportChat takes.
    /// </summary>
    public Dictionary<string, object> GetConversationFields() => GetInvisibleCustomFields().ToDictionary(field => field.Key, object (field) => field.Value);

    /// <summary>The log, the saves and a list of the game's files, all as they are now.</summary>
    /// <param name="sendGbSnapshot">Adds all remote settings.</param>
    public List<FileAttachment> CreateAttachmentsFiles(bool sendGbSnapshot)
    {
        var attachments = new List<FileAttachment>();
        Attach("Log.txt", ProjectDebug.GetLogFilePath());
        // GetMetafileContent finds the saves by this file name, so the two must change together.
        // The ignore list keeps receipts and agreements out.
        Attach("metafile.txt", SaveUtils.CreateSaveFile(SaveUtils.GetCurrentsDataModelsString(IgnoreListConstants.IgnoreCloudSaveDataModelList)));
        if (sendGbSnapshot)
        {
            var snapshot = new JObject();
            // Each settings object is filed under its type name and parsed first, so that it
            // becomes a part of the tree and not a string of escaped JSON.
            foreach (var settings in RemoteConfig.Loaded) snapshot[settings.GetType().Name] = JsonTree.Parse<JToken>(settings.GetConfigJson());
            File.WriteAllText(ProjectDebug.GrowthbookSnapshotPath, snapshot.ToString(Formatting.None).CompressToBase64());
            Attach("growthbook_snapshot.txt", ProjectDebug.GrowthbookSnapshotPath);
        }
        Directory.CreateDirectory(ProjectDebug.DebugSnapshotPath);
        File.WriteAllText(ProjectDebug.FileTreePath, PellorFileSystemUtils.ToString(PellorFileSystemUtils.GetFileTree(Folders.Persistent), FileTreeStringStyle.Console));
        Attach("FileTree.txt", ProjectDebug.FileTreePath);
        return attachments;

        void Attach(string name, string path)
        {
            // A missing file is passed over, so the list can be shorter than the number of calls.
            if (!File.Exists(path)) return;
            // The log may be open for writing.
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            // The bytes are copied out, so the attachment stays as it is when the log grows or a
            // report is written anew.
            using var content = new MemoryStream();
            file.CopyTo(content);
            attachments.Add(new(content.ToArray(), name));
        }
    }
}
