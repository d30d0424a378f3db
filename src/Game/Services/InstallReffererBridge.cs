namespace Zarnock.Game.Services;

/// <summary>The store's knowledge of what led a player to the game.</summary>
public interface IInstallReferrer
{
    /// <summary>As JSON.</summary>
    Task<string> GetAttributionDetails();
}

/// <summary>Asks the store how the game came to be installed.</summary>
public sealed class InstallReffererBridge(IInstallReferrer store)
{
    /// <summary>JSON, or a text with "Exception:" in it.</summary>
    public async Task<string> GetAttributionDetails()
    {
        try
        {
            return await store.GetAttributionDetails();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            return $"Exception: {e.Message}";
        }
    }
}
