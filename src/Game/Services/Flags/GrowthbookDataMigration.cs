using System.Globalization;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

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
