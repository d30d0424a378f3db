using System.Runtime.InteropServices;
using System.Text;
using Zarnock.Engine.Assets;

namespace Zarnock.Engine.Platform;

/// <summary>
/// What the game may know about the device and about itself. The rules of the game see a phone, whatever the host is; a test or a player
/// who wants to try something sets other facts.
/// </summary>
public sealed class Device
{
    string? m_id;

    public static Device Current { get; set; } = new();

    /// <summary>The platform whose rules hold.</summary>
    public PlatformKind Platform { get; set; } = PlatformKind.Android;

    /// <summary>Random, made at the first start and kept with the saves: it tells nothing about the hardware.</summary>
    public string Id { get => m_id ??= ReadId(); set => m_id = value; }

    public string Name { get; set; } = Environment.MachineName;
    public string Model { get; set; } = $"Desktop {RuntimeInformation.OSArchitecture}";
    public string OperatingSystem { get; set; } = RuntimeInformation.OSDescription;
    public SystemLanguage Language { get; set; } = SystemLanguage.English;
    /// <summary>Two capital letters, from the system's settings; empty when they name none.</summary>
    public string Country { get; set; } = "";
    public Reachability Reachability { get; set; } = Reachability.Local;
    public DeviceOrientation Orientation { get; set; } = DeviceOrientation.Portrait;

    public string ProductName { get; set; } = "Zarnock";
    /// <summary>The name under which stores and services know the program.</summary>
    public string AppId { get; set; } = "zarnock";
    /// <summary>Three numbers parted by dots.</summary>
    public string AppVersion { get; set; } = Release.ToString(3);
    /// <summary>Grows with each release.</summary>
    public int AppVersionCode { get; set; } = 10_000 * Release.Major + 100 * Release.Minor + Release.Build;

    static Version Release => typeof(Device).Assembly.GetName().Version!;

    static string ReadId()
    {
        var path = Path.Combine(Folders.Persistent, "device-id");
        if (SafeFile.TryRead(path, Encoding.UTF8.GetString) is { Length: > 0 } known) return known;
        var id = Guid.NewGuid().ToString("N");
        try
        {
            SafeFile.Write(path, Encoding.UTF8.GetBytes(id));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(new(LogSeverity.Warning, $"The device's id can't be kept: {e.Message}", e));
        }
        return id;
    }
}
