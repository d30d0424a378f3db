using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>A version that must not be played stays here, before its popup.</summary>
public sealed class AppStoreUpdateWaiter(AppStoreUpdateController controller) : AbstractWaiter
{
    public override int Order => 5;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (controller.TryShowHardUpdatePopup()) await Wait.Until(static () => false, token);
        return true;
    }
}
