using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Asks the store how the game came to be installed.</summary>
[Unfinished("no store is asked")]
public static class InstallReffererBridge
{
    /// <summary>JSON, or a text with "Exception:" in it.</summary>
    public static Task<string> GetAttributionDetails() => Task.FromResult("{}");
}
