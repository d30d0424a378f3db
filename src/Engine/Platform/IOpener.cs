namespace Zarnock.Engine.Platform;

/// <summary>Opens addresses in the player's browser or mail program.</summary>
public interface IOpener
{
    /// <summary>False when the address isn't an absolute http, https or mailto one, or nothing can open it.</summary>
    bool Open(string address);

    static bool IsAllowed(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto" && !address.AsSpan().ContainsAnyInRange('\0', ' ');
}
