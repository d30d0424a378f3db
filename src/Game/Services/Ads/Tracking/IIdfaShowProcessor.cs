/*
 * Watches the popup stack and, at each update, notes the current tracking status, then adds the
 * offer popup and the reward popup if the provider allows them. The installer binds this observer
 * only where a tracking authorization exists; elsewhere the provider is still bound and answers
 * that nothing can be shown.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Adds the offer to the popups of the menu, once in a run of the game, and its reward when that is due.</summary>
sealed class IIdfaShowProcessor(IdfaDataProvider provider, PopupStackManager popupStackManager, IPopupStackObservable stackObservable)
    : IPopupStackObserver, IInitializable, ILateDisposable, IPreLoadInit
{
    bool m_isFirstStart = true;

    public int Order => -10;
    public int StackPriority => 0;

    public void Initialize() => stackObservable.AddObserver(this);
    public void LateDispose() => stackObservable.RemoveObserver(this);
    public void PostLoadInit() => provider.TryInitStartNoIdfaStatus();

    public Task UpdatePopupStack()
    {
        // Must come first: the offer's waiting time is measured from the timestamp that this call
        // may write.
        provider.TryInitStartNoIdfaStatus();
        if (m_isFirstStart && provider.CanShowOfferPopup)
        {
            // Cleared only when the offer is really added, so an offer still waiting at the first
            // update can appear at a later one.
            m_isFirstStart = false;
            popupStackManager.AddPopupToStack(new()
            {
                Priority = 20, PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<IdfaPopupPanel>(), PanelData = new IdfaPopupPanelData(SourceShowIdfaType.CooldownPopup),
            });
        }
        // Not limited to once a run: it is added at every update for as long as the model holds an
        // unclaimed reward.
        if (provider.CanShowRewardPopup)
            popupStackManager.AddPopupToStack(new()
            {
                Priority = 100, IgnoreCooldown = true, IgnorePriority = true, IgnoreSizeLimit = true, NeedsNoRoom = true,
                PanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<IdfaRewardPopupPanel>(),
            });
        return Task.CompletedTask;
    }
}

public sealed class IdfaOfferInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<IdfaProjectConfig>();
        Container.Bind<IdfaDataProvider>();
        if (Container.Has<ITrackingAuthorization>()) Container.BindInterfaces<IIdfaShowProcessor>();
    }
}
