/*
 * Lets a tester log the device's id and refresh the test device list.
 */
using System.ComponentModel;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Analytics;

sealed class RudderStackDebugPanel(TestDeviceFlagResolver resolver)
{
    [Category("Analytics")]
    public void LogTestDeviceId() =>
        Engine.Log.Info($"Test Device Unique id ({(Device.Current.Platform == PlatformKind.Android ? "gaid" : "idfa")}): {resolver.GetDeviceUniqueId()}");

    [Category("Analytics")]
    public void ResetTestDeviceListCache()
    {
        // Dropped before Run, so that the new run doesn't start from the old list.
        resolver.InvalidateDeviceListCache();
        resolver.Run().Forget();
    }
}
