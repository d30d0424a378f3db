namespace Zarnock.Engine.Platform;

/// <summary>Notes the addresses instead of opening them.</summary>
public sealed class ScriptedOpener : IOpener
{
    public List<string> Opened { get; } = [];

    public bool Open(string address)
    {
        if (!IOpener.IsAllowed(address)) return false;
        Opened.Add(address);
        return true;
    }
}
