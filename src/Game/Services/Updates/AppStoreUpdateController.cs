/*
 * Decides by the remote config whether the running version has a hard or a soft update, and shows
 * the popup for it. AppStoreUpdateWaiter asks for the hard one during the start and holds the game
 * there if it was shown. The soft one is limited by a delay and the shared popup allowance, and
 * ends with a signal.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>The menu has told of a newer version, or had nothing to tell.</summary>
public sealed record AppStoreUpdateEndedSignal;

/// <summary>Tells the player of a newer version.</summary>
public sealed class AppStoreUpdateController(AppStoreUpdateConfig config, AppStoreUpdateModel model, UIManager uiManager, IPopupAllowance allowance,
    TimeController time, SignalBus signals)
{
    AppStoreUpdateRemoteData Remote => config.AppStoreUpdateRemoteData;

    /// <summary>
    /// The comparison with true turns each missing piece into false: no config list, no entry of
    /// this kind, or an entry without versions.
    /// </summary>
    public bool IsUpdateRequired(UpdateType type) =>
        Remote.Enabled && Remote.AppStoreUpdateInfoConfig?.FirstOrDefault(info => info.AppUpdateType == type)?.VersionsToUpdate?.Contains(Device.Current.AppVersion) == true;

    /// <summary>
    /// Dividing by a double keeps parts of an hour: with a delay of 2, 5400 seconds are 1.5 hours
    /// and too early, 7200 are enough.
    /// </summary>
    public bool CanShowSoftUpdateByTime() => (time.GetCurrentTimestamp() - model.Data.SoftUpdateShowedTimestamp) / 3600d >= Remote.SoftUpdateTimeDelayHours;

    public bool TryShowHardUpdatePopup()
    {
        if (!IsUpdateRequired(UpdateType.Hard)) return false;
        uiManager.ShowPanel<AppStoreUpdatePopupPanel>(new AppStoreUpdatePopupPanelData(UpdateType.Hard, config.StoreUrl));
        return true;
    }

    /// <summary>Ends when the popup is gone, if there is one.</summary>
    public async Task TryShowSoftUpdatePopup(CancellationToken token)
    {
        if (IsUpdateRequired(UpdateType.Soft) && CanShowSoftUpdateByTime() && allowance.HasRoom)
        {
            // The allowance is spent and the time saved before the popup is awaited, so a showing
            // counts even if the game is quit while it is open.
            allowance.Spend();
            model.Data.SoftUpdateShowedTimestamp = time.GetCurrentTimestamp();
            model.Save();
            var popup = await uiManager.ShowPanelType<AppStoreUpdatePopupPanel>(new AppStoreUpdatePopupPanelData(UpdateType.Soft, config.StoreUrl), token: token);
            // A null popup counts as gone; otherwise the wait would have nothing to end it.
            await Wait.Until(() => popup is null or { IsDestroyed: true }, token);
        }
        // Fired also when no popup was due, so that a listener can go on in either case.
        signals.Fire<AppStoreUpdateEndedSignal>();
    }
}

public sealed class AppStoreUpdateInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AppStoreUpdateConfig>();
        Container.Bind<AppStoreUpdateController>();
        Container.Bind<IWaiter, AppStoreUpdateWaiter>();
        Container.Signals.Declare<AppStoreUpdateEndedSignal>(SignalRule.Optional);
    }
}
