namespace Zarnock.Engine.Platform;

/// <summary>Notes the addresses instead of opening them.</summary>
public sealed class ScriptedOpener : IOpener
{
    public List<string> Opened { get; } = [];

    /// <summary>Those that nothing would open.</summary>
    public List<string> Refused { get; } = [];

    public bool Open(string address)
    {
        var isAllowed = IOpener.IsAllowed(address);
        (isAllowed ? Opened : Refused).Add(address);
        return isAllowed;
    }
}
