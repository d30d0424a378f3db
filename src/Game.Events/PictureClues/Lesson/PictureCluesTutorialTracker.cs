/*
 * Chains its waits through one slot, m_next: putting the next subscription in ends the one before,
 * so a repeated menu signal starts the chain over instead of running a second beside it.
 */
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

    readonly SerialDisposable m_next = new();

    public override void DeInitialize()
    {
        base.DeInitialize();
        // Emptied rather than disposed, since a disposed SerialDisposable would at once dispose
        // whatever is put into it later.
        m_next.Disposable = null;
    }

    protected override void OnSignal(AppStoreUpdateEndedSignal signal)
    {
        if (m_bundleLoader.IsBundleLoaded) WaitForPopups();
        else m_next.Disposable = SignalBus.Listen<PictureCluesBundleLoadedSignal>(WaitForPopups);
    }

    void WaitForPopups() =>
        m_next.Disposable = m_popupStackProvider.IsPopupsShowInProgress.Where(static isShowing => !isShowing).Take(1).Subscribe(_ => OnTutorialTracked());
}
