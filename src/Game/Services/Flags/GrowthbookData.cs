using System.Globalization;
using Zarnock.Engine.Assets;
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

/// <summary>Takes over what earlier versions kept in the preferences. A time that can't be read is left behind.</summary>
sealed class GrowthbookDataMigration(GrowthbookDataModel model) : AbstractMigration
{
    protected override void Execute()
    {
        if (long.TryParse(Preferences.GetString("growthbook_install_time"), CultureInfo.InvariantCulture, out var time)) model.Data.InstallTime = time;
        model.Data.AppVersionFirstLaunch = Preferences.GetString("growthbook_app_version_first_launch", model.Data.AppVersionFirstLaunch);
        model.Save();
        Completed = true;
    }
}
