using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Restores purchases, and tells the player of a subscription that has come back.</summary>
public sealed class RestorePurchasesService(InAppManager inAppManager, UIManager uiManager)
{
    /// <param name="onClosed">Is told whether it worked, once the player has seen that.</param>
    public void RestorePurchases(Action<bool>? onClosed, string placement) => inAppManager.RestorePurchases(isRestored => Tell(isRestored, onClosed).Forget(), placement);

    async Task Tell(bool isRestored, Action<bool>? onClosed)
    {
        if (isRestored && await uiManager.ShowPanelType<SubscriptionPopupPanel>() is { } popup) await Wait.Until(() => popup.IsDestroyed);
        onClosed?.Invoke(isRestored);
    }
}
