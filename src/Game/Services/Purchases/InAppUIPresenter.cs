/*
 * Shows and hides a loading panel and brings up notices about purchases and restores, using the UI
 * manager it is given. The four notices pass through ShowNotification, so a subclass can replace
 * one of them or change how they look in one place.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>What the player sees while the store works, and when it is done.</summary>
public class InAppUIPresenter(UIManager uiManager)
{
    protected UIManager UIManager => uiManager;

    public virtual void ShowLoadingScreen() => uiManager.ShowPanel<LoadingPanel>();
    public virtual void HideLoadingScreen() => uiManager.HidePanel<LoadingPanel>();
    public virtual void ShowPurchaseFailNotification() => ShowNotification("Purchase fail!");
    public virtual void ShowSubscriptionFailNotification() => ShowNotification("Subscription fail!");
    public virtual void ShowRestoreSuccessNotification() => ShowNotification("Purchases restored successfully!");
    public virtual void ShowRestoreFailNotification() => ShowNotification("Purchases restored fail!");

    /// <summary>
    /// The English phrase is itself the key given to Terms.Translate, so rewording one above also
    /// changes which term is looked up.
    /// </summary>
    protected virtual void ShowNotification(string term) => uiManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate(term) });
}
