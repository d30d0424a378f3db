using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>The definitions as they were last downloaded.</summary>
public sealed class GrowthbookCache(GrowthbookCacheModel model)
{
    public float CacheVersion => model.Data.Version;
    public string CacheValue => model.Data.Value;
    public bool IsCacheExist => CacheVersion >= 0;

    public bool IsValid(float version) => IsCacheExist && CacheVersion == version;

    public void Save(float version, string value)
    {
        (model.Data.Version, model.Data.Value) = (version, value);
        model.Save();
    }
}

/// <summary>In a file of its own: it is large, and seldom changes.</summary>
public sealed class GrowthbookCacheData : ISeparateSavePath
{
    /// <summary>−1 until something was downloaded.</summary>
    public float Version { get; set; } = -1;
    public string Value { get; set; } = "";

    string ISeparateSavePath.FilePath => "growthbook_cache";
}

[StoredAs("CustomPlugins.Growthbook.Model.Cache.GrowthbookCacheModel")]
public sealed class GrowthbookCacheModel : DataModel<GrowthbookCacheData>, IAutoBindDataModel, IAutoLoadDataModel;
