using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>
/// The menu's way to the levels with pictures. It shows the next one, or how far away that is, or that it can't be fetched; before the first
/// and after the last it is not there.
/// </summary>
public sealed class PictureClueModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Wired] internal PictureCluesTutorialHandWidget m_tutorialHandWidget = null!;
    [Wired] internal NoLevelsRootBaseWidget m_noLevelsRootBaseWidget = null!;
    [Wired] internal Node m_buttonRoot = null!, m_lockedRoot = null!;
    [Wired] internal Glyphora m_lockedText = null!;
    /// <summary>Takes room in the menu's row of cards once there is something to see.</summary>
    [Wired] internal LayoutElement m_place = null!;
    internal string m_lockedTextLocalizationKey = "pictures.locked";

    readonly CompositeDisposable m_subscriptions = [];
    bool m_isShownInPanel;

    public bool IsLoadingInProgress { get; private set; }
    public bool IsBundleLoaded { get; private set; }
    public bool IsReadyToShowTutorial => !StorageModel.Data.IsHandTutorialCompleted && DataProvider.GetHandTutorialType() switch
    {
        EPictureCluesHandTutorialType.Forced => !TutorialStorageModel.IsTutorialCompleted(PicturesLessonTemplate.Id),
        var type => type != EPictureCluesHandTutorialType.None,
    };

    [Inject] PictureCluesDataProvider DataProvider { get; set; } = null!;
    [Inject] PictureCluesStorageModel StorageModel { get; set; } = null!;
    [Inject] TutorialStorageModel TutorialStorageModel { get; set; } = null!;
    [Inject] PictureCluesBundleLoaderController BundleLoader { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    public void ShowInPanel()
    {
        m_isShownInPanel = true;
        TryLoadCurrentBundle().Forget();
    }

    public void HideInPanel() => m_isShownInPanel = Interactable = false;

    public void DisposeInPanel()
    {
        m_noLevelsRootBaseWidget.HideWidget();
        m_tutorialHandWidget.HideWidget();
    }

    /// <summary>For those who play by themselves; false when there is no level to start.</summary>
    public bool EmulationStartLevelClick()
    {
        if (IsBundleLoaded) StartLevel();
        return IsBundleLoaded;
    }

    protected override int GetCurrentLevelNumber() => DataProvider.GetCurrentLevelIndex() + 1;

    protected override void OnAwake()
    {
        base.OnAwake();
        AddListener(StartLevel);
        m_noLevelsRootBaseWidget.BundleLoadedEvent += () => OnBundleLoaded(true);
        SignalBus.Listen<LanguageChangedSignal>(m_subscriptions, OnLanguageChanged);
    }

    protected override void OnDestroyed()
    {
        m_subscriptions.Clear();
        base.OnDestroyed();
    }

    async Task TryLoadCurrentBundle()
    {
        if (IsLoadingInProgress) return;
        IsBundleLoaded = m_buttonRoot.ActiveSelf = m_lockedRoot.ActiveSelf = false;
        if (DataProvider.GetCurrentMaxLevelsCount() == 0) return;

        IsLoadingInProgress = true;
        try
        {
            if (await BundleLoader.IsLevelsEnded()) return;
            if (await BundleLoader.IsCurrentBundleAvailable()) OnBundleLoaded(await BundleLoader.TryLoadCurrentBundle());
            else SetLockedState();
        }
        finally
        {
            m_place.IgnoresLayout = !m_buttonRoot.ActiveSelf && !m_lockedRoot.ActiveSelf && !m_noLevelsRootBaseWidget.Node.ActiveSelf;
            IsLoadingInProgress = false;
        }
    }

    void OnBundleLoaded(bool isLoaded)
    {
        IsBundleLoaded = isLoaded;
        if (!m_isShownInPanel) return;
        m_noLevelsRootBaseWidget.HideWidget();
        if (!isLoaded)
        {
            m_noLevelsRootBaseWidget.ShowWidget();
            return;
        }

        m_buttonRoot.ActiveSelf = Interactable = true;
        UpdateNumberText();
        UpdateButtonText(BundleLoader.GetCurrentLevelData());
        TryShowHand();
        SignalBus.TryFire(new PictureCluesBundleLoadedSignal());
    }

    void SetLockedState()
    {
        var left = DataProvider.GetLevelsCountToNextBundle();
        m_lockedRoot.ActiveSelf = left > 0;
        m_lockedText.SetText(Terms.Translate(m_lockedTextLocalizationKey, left));
    }

    void TryShowHand()
    {
        if (StorageModel.Data.IsHandTutorialCompleted || DataProvider.GetHandTutorialType() != EPictureCluesHandTutorialType.Default) return;
        StorageModel.Data.IsHandTutorialCompleted = true;
        StorageModel.Save();
        m_tutorialHandWidget.ShowWidget(m_buttonRoot);
    }

    void StartLevel()
    {
        Interactable = false;
        StartLevelManager.TryStartLevel(ELevelMode.PictureClues, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            if (isStarted) PoolablePanelsPresenter.HidePanel<EndlessMenuPanel>();
            else Interactable = true;
        });
    }

    void OnLanguageChanged()
    {
        BundleLoader.ClearData();
        IsBundleLoaded = false;
        if (m_isShownInPanel) TryLoadCurrentBundle().Forget();
    }
}
