/*
 * Gives the app's version and build number as text, the number written the same way in every
 * culture.
 */
using System.Globalization;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.App;

public static class BuildVersionProvider
{
    public static string GetCurrentBuildNumber() => Device.Current.AppVersionCode.ToString(CultureInfo.InvariantCulture);

    /// <summary>"1.4.2 (517)".</summary>
    public static string Describe() => $"{Device.Current.AppVersion} ({GetCurrentBuildNumber()})";
}
