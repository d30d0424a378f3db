namespace Zarnock.Engine.Platform;

/// <summary>What kind of network the device is on.</summary>
public enum Reachability
{
    None = 0,
    Carrier = 1,
    Local = 2,
}
