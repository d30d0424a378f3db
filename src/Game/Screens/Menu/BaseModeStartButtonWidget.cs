/*
 * Keeps the start button of a level mode up to date while it is shown. ShowWidget listens for a
 * change of language, a loaded level and reward progress, and each of them leads to
 * OnUpdateVisual. That sets the number at once, then loads the current level and sets the play
 * text and the difficulty from it. A derived class supplies the level number and may override the
 * single steps.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>The button into a level mode: it tells which level is next, whether it was begun, and how hard it is.</summary>
public abstract class BaseModeStartButtonWidget : UIAnimatedButtonWidget
{
    [Wired] internal Glyphora m_levelNumberText = null!, m_playText = null!;
    internal ELevelMode m_levelMode = ELevelMode.Endless;
    internal string m_levelNumberKey = "Level N", m_startTextKey = "Start", m_continueTextKey = "Continue";
    internal StartLevelModeContainer? m_levelModeContainer;

    readonly CompositeDisposable m_subscriptions = [];

    protected BaseModeStartButtonWidget() => m_buttonAnimator = UIButtonAnimator.Arriving;

    [Inject] LevelConfigController LevelConfigController { get; set; } = null!;
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;
    [Inject] LevelRecords LevelRecords { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] LevelCorrectChecker LevelCorrectChecker { get; set; } = null!;
    [Inject] LevelSegmentationLevelDataProcessor LevelSegmentationLevelDataProcessor { get; set; } = null!;

    public override void ShowWidget()
    {
        // Showing the button twice in a row would otherwise leave it with two sets of listeners.
        Unsubscribe();
        Terms.Changed.Add(OnUpdateVisual);
        SignalBus.Listen<LevelLoadedSignal>(m_subscriptions, OnLevelLoaded);
        SignalBus.Listen<RewardLevelProgressUpdatedSignal>(m_subscriptions, OnRewardLevelProgressUpdated);
        OnUpdateVisual();
        base.ShowWidget();
    }

    public override void HideWidget()
    {
        Unsubscribe();
        base.HideWidget();
    }

    protected abstract int GetCurrentLevelNumber();

    protected virtual void OnLevelLoaded(LevelLoadedSignal signal)
    {
        if (signal.LevelMode == m_levelMode) OnUpdateVisual();
    }

    protected virtual void OnRewardLevelProgressUpdated(RewardLevelProgressUpdatedSignal signal)
    {
        // Progress that concerns an event changes nothing that this button shows.
        if (signal.LevelMode == m_levelMode && !signal.IsEventProgressUpdated) OnUpdateVisual();
    }

    protected virtual void OnUpdateVisual()
    {
        UpdateNumberText();
        // It isn't awaited, so the play text and the difficulty may follow a little after the
        // number.
        UpdateLevel().Forget();
    }

    protected virtual void UpdateNumberText() => m_levelNumberText.SetText(Terms.Translate(m_levelNumberKey, GetCurrentLevelNumber()));

    /// <summary>
    /// Without level data the level counts as not started, and the text is that for a start.
    /// </summary>
    protected virtual void UpdateButtonText(BaseLevelData? levelData) =>
        m_playText.SetText(Terms.Translate(IsLevelStarted(levelData) ? m_continueTextKey : m_startTextKey));

    protected virtual void UpdateHardLevel(BaseLevelData? levelData) => m_levelModeContainer?.ShowLevelMode(levelData);

    protected virtual bool IsSaveCorrect(SaveLevelData save, BaseLevelData levelData) => LevelCorrectChecker.CanGoOn(save, levelData);

    protected override void OnDestroyed()
    {
        Unsubscribe();
        base.OnDestroyed();
    }

    /// <summary>What can't be read is no reason to keep the player from the button.</summary>
    async Task UpdateLevel()
    {
        try
        {
            var levelData = await LevelConfigController.GetCurrentLevelData(m_levelMode, DestroyToken);
            // The button may have been destroyed while the level was loading, and its texts with
            // it.
            if (IsDestroyed) return;
            UpdateButtonText(levelData);
            UpdateHardLevel(levelData);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Warning(e.Message);
        }
    }

    /// <summary>The level is saved half way. A save that the level has outgrown is given up.</summary>
    bool IsLevelStarted(BaseLevelData? levelData)
    {
        // A level without a save ends here, before the work of parsing it.
        if (levelData is null || SaveLevelsController.GetSaveLevelData(levelData.GetLevelId()) is not { } save) return false;
        // The saved segmentation is applied before the level is parsed, and the save is compared
        // only with the parsed level.
        LevelSegmentationLevelDataProcessor.TryProcessSavedSegmentation(levelData);
        levelData.ParseLevel();
        if (IsSaveCorrect(save, levelData)) return true;
        // Looking at the button is thus enough to drop a save that doesn't fit: the text says
        // start, and the record is gone.
        LevelRecords.Forget(save.LevelID);
        return false;
    }

    /// <summary>
    /// Called on show, hide and destruction, so it has to do no harm when nothing is subscribed.
    /// The subscriptions are cleared and not disposed, as the same collection is filled again at
    /// the next show.
    /// </summary>
    void Unsubscribe()
    {
        Terms.Changed.Remove(OnUpdateVisual);
        m_subscriptions.Clear();
    }
}
