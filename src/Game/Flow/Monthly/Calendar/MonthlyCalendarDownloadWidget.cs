using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Stands in for a month that is not on the device, and fetches it when asked. The download goes on when the player turns away.</summary>
public sealed class MonthlyCalendarDownloadWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_downloadButton = null!;
    [Wired] internal Node m_mainState = null!, m_loadingState = null!;
    internal TweenBaseComponent[] m_showTweens = [];

    string m_fileKey = "";
    MonthlyRemoteLoaderProcess? m_process;

    public event Action? OnDownloadBundleCompleted;

    [Inject] MonthlyRemoteLevelsLoaderManager LoaderManager { get; set; } = null!;
    [Inject] ConnectionPopupController ConnectionPopupController { get; set; } = null!;

    public void SetActive(bool isActive)
    {
        var arrives = isActive && !Node.ActiveSelf;
        Node.ActiveSelf = isActive;
        if (arrives) Array.ForEach(m_showTweens, static tween => tween.PlayIn());
    }

    public void Initialize(string fileKey)
    {
        m_fileKey = fileKey;
        Follow(LoaderManager.GetLoaderProcess(fileKey));
    }

    public void DeInitialize()
    {
        m_process?.OnProcessEnded -= OnBundleLoaded;
        m_process = null;
    }

    protected override void OnAwake() => m_downloadButton.AddListener(OnDownloadBundleClick);

    protected override void OnDestroyed() => DeInitialize();

    void Follow(MonthlyRemoteLoaderProcess? process)
    {
        DeInitialize();
        m_process = process;
        m_process?.OnProcessEnded += OnBundleLoaded;
        m_loadingState.ActiveSelf = process is not null;
        m_mainState.ActiveSelf = m_downloadButton.Interactable = process is null;
    }

    void OnDownloadBundleClick()
    {
        var isRunning = LoaderManager.HasLoaderProcess(m_fileKey);
        var process = LoaderManager.CreateLoaderProcess(m_fileKey);
        Follow(process);
        if (!isRunning) process.Start("manual");
    }

    void OnBundleLoaded(bool success)
    {
        var name = m_process!.GetBundleAnalyticsName();
        Follow(null);
        if (success) OnDownloadBundleCompleted?.Invoke();
        else ConnectionPopupController.ShowErrorConnectionPopup(name);
    }
}
