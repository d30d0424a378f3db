using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>No advertisement leads to a game that was copied to a desktop.</summary>
sealed class LocalInstallReferrer : IInstallReferrer
{
    public async Task<string> GetAttributionDetails()
    {
        await Wait.NextFrame();
        return """{"install_referrer":"utm_source=desktop&utm_medium=organic"}""";
    }
}
