using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Waits for three things in turn: the menu, its next level with pictures, and the end of its popups.</summary>
public sealed class PictureCluesTutorialTracker : SignalEventTracker<AppStoreUpdateEndedSignal>
{
    [Inject] readonly PictureCluesBundleLoaderController m_bundleLoader = null!;
    [Inject] readonly PopupStackProvider m_popupStackProvider = null!;

    IDisposable? m_popupsSubscription;

    public override void DeInitialize()
    {
        base.DeInitialize();
        SignalBus.Unsubscribe<PictureCluesBundleLoadedSignal>(WaitForPopups);
        m_popupsSubscription?.Dispose();
    }

    protected override void OnSignal(AppStoreUpdateEndedSignal signal)
    {
        SignalBus.Unsubscribe<PictureCluesBundleLoadedSignal>(WaitForPopups);
        if (m_bundleLoader.IsBundleLoaded) WaitForPopups();
        else SignalBus.Subscribe<PictureCluesBundleLoadedSignal>(WaitForPopups);
    }

    void WaitForPopups()
    {
        m_popupsSubscription?.Dispose();
        m_popupsSubscription = m_popupStackProvider.IsPopupsShowInProgress.Where(static isShowing => !isShowing).Take(1).Subscribe(_ => OnTutorialTracked());
    }
}
