using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>Where the months come from, and those that were read so far.</summary>
public sealed class MonthlyEventLevelsConfig : RemoteConfig
{
    public enum SaveFormat
    {
        CompressJson = 0,
        Json = 1,
    }

    [RemoteStringFieldGrowthbook("monthly_level_loader_current_version")] public string LevelsLoaderCurrentVersion = "1.0.0";
    [RemoteStringFieldGrowthbook("monthly_level_loader_current_config")] public string LevelsLoaderCurrentConfig = "Default";
    [RemoteStringFieldGrowthbook("monthly_level_loader_current_version_debug")] public string LevelsLoaderCurrentVersionDebug = "1.0.0";
    [RemoteStringFieldGrowthbook("monthly_level_loader_current_config_debug")] public string LevelsLoaderCurrentConfigDebug = "Default";
    [RemoteStringFieldGrowthbook("monthly_levels_loader_url")] public string MonthlyLevelsUrl = "https://services.zarnock.local/Zarnock/Levels/Monthly";
    public string MonthlyLevelsBundleFormat = ".txt";

    /// <summary>So many solved levels open the calendar.</summary>
    [RemoteIntFieldGrowthbook("monthly_available_level")] public int MonthlyAvailableLevel = 6;

    /// <summary>A day that was missed costs a video.</summary>
    [RemoteBoolFieldGrowthbook("monthly_rewarded_available")] public bool MonthlyRewardedAvailable = true;

    /// <summary>Without it there is no calendar.</summary>
    [RemoteJSONFieldGrowthbook("monthly_event_meta_data", typeof(MonthlyEventMetaData))] public MonthlyEventMetaData? MonthlyEventMetaData;

    /// <summary>Months that stand in the settings themselves, plain or compressed.</summary>
    public string MonthlyEventLevelsJson = "";

    /// <summary>For designers: months as a text to copy and paste, and its form.</summary>
    internal string m_parseString = "";
    public SaveFormat CurrentSaveFormat = SaveFormat.CompressJson;

    public List<MonthlyEventBundle> Bundles { get; private set; } = [];

    public MonthlyEventBundle? FindBundle(string bundleId) => Bundles.Find(bundle => bundle.BundleId == bundleId);

    public MonthlyEventBundle? FindBundleByFile(string fileKey) => Bundles.Find(bundle => bundle.BundleFileName == fileKey);

    /// <summary>In place of one with the same id.</summary>
    public void AddBundle(MonthlyEventBundle bundle)
    {
        Bundles.RemoveAll(known => known.BundleId == bundle.BundleId);
        Bundles.Add(bundle);
    }

    public void Clear() => Bundles.Clear();

    public void TryDeserializeRemoteLevels()
    {
        if (MonthlyEventLevelsJson != "") Bundles = Parse(MonthlyEventLevelsJson);
    }

    public void ConvertConfigAssetToJson()
    {
        var json = JsonConvert.SerializeObject(Bundles, Formatting.Indented);
        m_parseString = CurrentSaveFormat == SaveFormat.Json ? json : json.CompressToBase64();
    }

    public void ConvertJsonToConfigAsset()
    {
        try
        {
            Bundles = Parse(m_parseString);
        }
        catch (Exception e)
        {
            Log.Error($"The text can't be converted into the settings of the months: {e.Message}");
            throw;
        }
    }

    static List<MonthlyEventBundle> Parse(string text) => LevelsJson.Read<List<MonthlyEventBundle>>(text.IsCompressedToBase64() ? text.DecompressFromBase64() : text);
}
