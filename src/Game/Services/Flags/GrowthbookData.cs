using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>Since when, and on which days, the flags have known the player.</summary>
public sealed class GrowthbookData
{
    /// <summary>The days, parted by commas.</summary>
    public string SignUpList { get; set; } = "";

    /// <summary>Seconds since 1970; 0 until it is known.</summary>
    public long InstallTime { get; set; }
    public string AppVersionFirstLaunch { get; set; } = "";
}

[StoredAs("CustomPlugins.Growthbook.Model.GrowthbookDataModel")]
public sealed class GrowthbookDataModel : DataModel<GrowthbookData>, IAutoBindDataModel, IAutoLoadDataModel;
