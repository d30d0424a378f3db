using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

public interface IStartLevelController
{
    void TryStartLevel(EInterstitialShowPlacement showPlacement, Action<bool>? endCallback, bool skipInterstitial);
}

/// <summary>
/// Brings the player into the current level of a mode: prepares the level, asks every step on the way, then lets the game go on from the menu.
/// It serves one attempt.
/// </summary>
public abstract class BaseModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor) : IStartLevelController
{
    Action<bool>? m_endCallback;
    EInterstitialShowPlacement m_showPlacement;
    BaseLevelData? m_levelData;

    protected abstract ELevelMode LevelMode { get; }

    public virtual void TryStartLevel(EInterstitialShowPlacement showPlacement, Action<bool>? endCallback, bool skipInterstitial)
    {
        (m_showPlacement, m_endCallback) = (showPlacement, endCallback);
        TryStartLevel(skipInterstitial).Forget();
    }

    protected virtual bool CanStartLevel() => true;

    protected virtual void OnShowInterstitial() => adsModule.InterstitialAdsModule.ShowInterstitial(m_showPlacement, LevelMode, Start);

    protected virtual void OnStartLevel()
    {
        LevelDataProvider.Begin(m_levelData!);
        levelModeProvider.SetCurrentLevelMode(LevelMode);
        stateComplete.OnStateComplete();
        Answer(true);
    }

    protected virtual void OnStartLevelFailed() => Answer(false);

    async Task TryStartLevel(bool skipInterstitial)
    {
        try
        {
            if (!CanStartLevel() || !await Prepare())
            {
                OnStartLevelFailed();
                return;
            }
            levelModeProvider.SetCurrentLevelMode(LevelMode);
        }
        catch (Exception e)
        {
            // Whoever asked waits for an answer: without one the button that was pressed would stay dead.
            Log.Exception(e);
            OnStartLevelFailed();
            return;
        }
        if (skipInterstitial) Start();
        else OnShowInterstitial();
    }

    async Task<bool> Prepare()
    {
        m_levelData = levelConfigController.GetCurrentLevelData(LevelMode);
        if (m_levelData is null) return false;
        segmentationProcessor.ProcessLevelData(m_levelData, LevelMode);
        m_levelData.ParseLevel();
        foreach (var processor in processors.InOrder().ToArray())
            if (!await processor.TryStartLevel(m_levelData, LevelMode, default)) return false;
        return true;
    }

    void Start()
    {
        try
        {
            OnStartLevel();
        }
        catch (Exception e)
        {
            Log.Exception(e);
            OnStartLevelFailed();
        }
    }

    void Answer(bool isStarted)
    {
        var callback = m_endCallback;
        m_endCallback = null;
        callback?.Invoke(isStarted);
    }
}
