using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Gives the screen back to the player when the store takes too long. The purchase goes on.</summary>
public sealed class CustomInAppUIPresenter(UIManager uiManager) : InAppUIPresenter(uiManager)
{
    const float LoadingHideDelay = 60;

    /// <summary>There while the loading screen is.</summary>
    CancellationTokenSource? m_loading;

    public override void ShowLoadingScreen()
    {
        if (m_loading is not null) return;
        base.ShowLoadingScreen();
        HideLater((m_loading = new()).Token).Forget();
    }

    public override void HideLoadingScreen()
    {
        // Others show that panel, too.
        if (m_loading is null) return;
        m_loading.Cancel();
        m_loading = null;
        base.HideLoadingScreen();
    }

    public override void ShowRestoreSuccessNotification() => ShowNotification("restore_successful");
    public override void ShowRestoreFailNotification() => ShowNotification("Purchases restore failed!");

    protected override void ShowNotification(string term) =>
        UIManager.ShowPanel<InAppNotificationPopupPanel>(new InAppNotificationPopupPanelData { Message = Terms.Translate(term) });

    async Task HideLater(CancellationToken token)
    {
        await Wait.Seconds(LoadingHideDelay, token);
        HideLoadingScreen();
    }
}

public sealed class InAppNotificationPopupPanelData : NotificationPopupPanelData;

/// <summary>It is the game's one notice, so that two about the same purchase never lie over each other.</summary>
[SharesTemplate(typeof(NotificationPopupPanel))]
public sealed class InAppNotificationPopupPanel : NotificationPopupPanel;
