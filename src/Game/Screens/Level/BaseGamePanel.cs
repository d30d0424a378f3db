/*
 * Runs a level's screen. ShowPanel subscribes to the signals, collects the panel's elements and
 * calls Init, whose asynchronous part builds the board, shows the elements, reports the start and
 * shows the keyboard. After that, signals drive it: a changed field size rebuilds the board, a
 * finished stage leads to the next, a win plays a timed sequence up to the result, and an exit
 * returns to the menu. CurrentData tells steps that resume after a wait whether their level is
 * still the one played.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <param name="levelConfig">The level to play; null when there is none.</param>
public class BaseGamePanelData(BaseLevelData? levelConfig) : UIPanelData
{
    public BaseLevelData? LevelConfig => levelConfig;
}

/// <summary>
/// The screen of a level, from the first look at the board to the way to its result. Each level mode has one derived from this, with services of
/// its own that live and end with it.
/// </summary>
public abstract class BaseGamePanel : UiPanelAnimated<BaseGamePanelData>
{
    /// <summary>
    /// Shown and hidden with the panel itself, not with each level, so Reinit leaves them alone.
    /// </summary>
    internal UIButtonWidget[] m_buttonWidgets = [];
    [Wired] internal LevelCompletedWidget m_levelCompletedWidget = null!;

    /// <summary>A mode whose levels have no stages can do without these.</summary>
    internal ComplexLevelProgressWidget? m_complexLevelProgressWidget;
    /// <summary>
    /// Where this is null, CompleteStage falls back to SwitchStage.
    /// </summary>
    internal SubLevelCompletedWidget? m_subLevelCompletedWidget;

    /// <summary>
    /// Holds the subscriptions of one showing. HidePanel clears it, which leaves it usable for the
    /// next ShowPanel; only destruction disposes it for good.
    /// </summary>
    readonly CompositeDisposable m_compositeDisposable = [];
    /// <summary>
    /// Collected anew at each ShowPanel. Elements added below the panel later are not in it and get
    /// none of the calls made here.
    /// </summary>
    List<IGamePanelElement> m_gamePanelElements = [];
    FieldAnimationParameters m_fieldAnimationParameters = null!;
    Sequence? m_completeLevelSequence;
    LevelCompletedWidget? m_celebration;
    /// <summary>
    /// The frame in which the win sequence began. If that is 120, a press counts as hurry from
    /// frame 121 on, so the touch that set the last letter doesn't skip the celebration.
    /// </summary>
    int m_completedFrame;
    /// <summary>
    /// The first is true while RebuildField runs, the second when a size change still waits to be
    /// built.
    /// </summary>
    bool m_isChangingFieldSize, m_hasPendingFieldSizeChange;

    /// <summary>The player goes on with a level.</summary>
    public bool IsLevelStartedBefore { get; private set; }

    /// <summary>
    /// Set at the start of InitAsync and not cleared by DeInit, so it can still name a level that
    /// was already taken down.
    /// </summary>
    protected BaseLevelData? CurrentData { get; private set; }

    [Inject] protected BaseGameplayInitializer GamePlayInitializer { get; private set; } = null!;
    [Inject] protected SaveLevelsController SaveLevelsController { get; private set; } = null!;
    [Inject] protected AnalyticsProvider Analytics { get; private set; } = null!;
    [Inject] protected IKeyboardController KeyboardController { get; private set; } = null!;
    [Inject] protected BaseFieldController FieldController { get; private set; } = null!;
    [Inject] protected FieldCounterController FieldCounterController { get; private set; } = null!;
    [Inject] protected HintController HintController { get; private set; } = null!;
    [Inject] protected BaseEndgameController EndgameController { get; private set; } = null!;
    [Inject] protected GameModel GameModel { get; private set; } = null!;
    [Inject] protected User User { get; private set; } = null!;
    [Inject] protected IAdsModule AdsModule { get; private set; } = null!;
    [Inject] ILevelExit LevelExit { get; set; } = null!;
    [Inject] IRaycastBlockerService RaycastBlockerService { get; set; } = null!;
    [Inject] FieldParametersProvider FieldParametersProvider { get; set; } = null!;
    [Inject] IPellorPaletteModule PellorPaletteModule { get; set; } = null!;
    [Inject] IGamePanelActivationElementsContainer ActivationElementsContainer { get; set; } = null!;
    [Inject] IGameplayLoadingCore GameplayLoadingCore { get; set; } = null!;
    [Inject] IRestartLevelController RestartLevelController { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;

    /// <summary>As advertisements know this screen.</summary>
    protected virtual string? BannerPlacement => null;

    protected abstract ELevelMode GetLevelMode();

    protected abstract void ShowMenu();

    public override void ShowPanel(bool showInstant)
    {
        if (BannerPlacement is { } placement) AdsModule.BannerAdsModule.SetBannerPlacement(placement);
        GameStateProvider.EnterLevel();
        UIManager.HidePanel<MenuCountersPanel>();
        // One that was on its way in the menu when the level was started would lie on the board.
        Popups.CancelShowingPopups(resetCooldown: false, closeCurrentPopup: true);
        m_fieldAnimationParameters = FieldParametersProvider.GetAnimationParameters();
        // Must come before Init, which initializes and shows these elements.
        m_gamePanelElements = Node.FindAllBelow<IGamePanelElement>();
        SignalBus.Listen<LevelExitSignal>(m_compositeDisposable, OnLevelExit);
        SignalBus.Listen<LevelEndSignal>(m_compositeDisposable, OnLevelEndSignal);
        SignalBus.Listen<SubLevelCompletedSignal>(m_compositeDisposable, OnSublevelCompletedSignal);
        SignalBus.Listen<FieldSizeChangedSignal>(m_compositeDisposable, OnFieldSizeChanged);
        base.ShowPanel(showInstant);
        foreach (var button in m_buttonWidgets) button.ShowWidget();
        FieldCounterController.Show();
        ApplyPalette();
        Init(Data?.LevelConfig);
        GameModel.MenuShowedAfterSession = false;
    }

    public override void HidePanel(bool hideInstant)
    {
        // First of all, so that no signal fired while the panel closes starts work on a level that
        // is being taken down.
        m_compositeDisposable.Clear();
        // Otherwise its remaining steps would still fade the field and open the win panel after
        // the screen was hidden.
        m_completeLevelSequence?.Kill();
        DeInit();
        FieldController.SetFade(isShow: false, immediate: false, isStageCompleted: false);
        KeyboardController.HideWidget();
        foreach (var button in m_buttonWidgets) button.HideWidget();
        base.HidePanel(hideInstant);
    }

    /// <summary>Whoever presses something after the last letter need not wait for the result, only until the letter was seen.</summary>
    public override void Tick()
    {
        base.Tick();
        // Leaves when there is no sequence or it is over.
        if (m_completeLevelSequence is not { IsOver: false } || m_celebration is not { } celebration) return;
        // Once set, the flag stays for the rest of the sequence. A press before the celebration is
        // active is thus remembered and skips it as soon as it appears.
        GameModel.SessionData.IsInHurry |= InputState.Current.WentDownAnywhere && GameHost.Current.Time.Frame > m_completedFrame;
        if (GameModel.SessionData.IsInHurry && celebration.Node.ActiveSelf) celebration.AnimationSkipCommand.Execute(Unit.Default);
    }

    /// <summary>Plays another level, or the same one anew, on this screen.</summary>
    public virtual void Reinit(BaseLevelData? levelData)
    {
        // The old level goes before the new one is built. Subscriptions and buttons stay, as they
        // belong to the showing and not to the level.
        DeInit();
        ApplyPalette();
        Init(levelData);
    }

    /// <summary>
    /// Expects a level. An override that can be given null has to deal with it before calling this,
    /// as EndlessGamePanel does.
    /// </summary>
    protected virtual void Init(BaseLevelData? levelData) => InitAsync(levelData!).Forget();

    /// <summary>
    /// Can run more than once for one level, in OnLevelExit and again in HidePanel, so overrides
    /// have to bear a repeated call.
    /// </summary>
    protected virtual void DeInit()
    {
        m_levelCompletedWidget.Dispose();
        GamePlayInitializer.DeInit();
        foreach (var element in m_gamePanelElements) element.DeInitializeGamePanelElement();
    }

    protected virtual void ShowKeyboard()
    {
        KeyboardController.ShowWidget();
        HintController.Show(immediate: true);
    }

    /// <summary>The next interruption inside a level is as far away as in a new one.</summary>
    protected virtual void ClearInterstitialCooldown()
    {
        // The comparison with true makes a missing level or variant count as one without stages.
        var hasStages = CurrentData?.GetCurrentLevelVariant()?.IsComplexLevel() == true;
        AdsModule.InterstitialAdsModule.ClearCooldown(hasStages ? EInterstitialShowPlacement.InsideCompoundLevel : EInterstitialShowPlacement.InsideLevel, GetLevelMode());
    }

    protected virtual void SendLevelStartEvent(BaseLevelData levelData)
    {
        Analytics.SendStartLevelEvent(levelData);
        Analytics.SendLevelStageStartEvent(levelData);
    }

    /// <summary>
    /// Called by SendStartLevelEvent only when the save doesn't already mark the level as started,
    /// so coming back to a level adds no attempt.
    /// </summary>
    protected virtual void IncreaseAttemptsCount()
    {
        User.Data.LevelsData.Current.CustomAttemptsCount++;
        User.Save();
    }

    /// <summary>What is special about the level is shown. An error of it doesn't end the level.</summary>
    protected virtual async Task ShowLevelPreviews(BaseLevelData levelData, ELevelPreviewTrigger trigger)
    {
        try
        {
            // A cancellation is not caught below; it ends the method before the signal. After any
            // other error the signal is still sent, if the level is still on.
            await ActivationElementsContainer.ShowElements(new(trigger, levelData, FieldController, FieldCounterController));
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, this);
        }

        // The player may have left meanwhile.
        if (State is PanelState.Showing or PanelState.Show && CurrentData == levelData)
            SignalBus.TryFire(new LevelPreviewsShowedSignal(levelData.GetLevelId(), trigger));
    }

    protected virtual void OnLevelEndSignal(LevelEndSignal signal)
    {
        // Only a win is handled here; after a defeat this method does nothing.
        if (signal.IsWin) PlayCompleteLevelAnimation(signal.FormDebug);
    }

    protected virtual void PlayCompleteLevelAnimation(bool fromDebug) =>
        PlayCompleteLevelAnimation(fromDebug, m_fieldAnimationParameters.LevelCompleteAnimation, m_levelCompletedWidget);

    /// <summary>
    /// Each pause counts from the step before it. With delays of 1, 2, 3 and 4 seconds the
    /// surroundings go at 1, the widget comes at 3, the field fades at 6 and the result opens at
    /// 10. A debug win drops the first pause, so each step comes one second sooner.
    /// </summary>
    protected void PlayCompleteLevelAnimation(bool fromDebug, FieldAnimationConfig.CompleteLevelAnimation times, LevelCompletedWidget widget)
    {
        (m_celebration, m_completedFrame, GameModel.SessionData.IsInHurry) = (widget, GameHost.Current.Time.Frame, false);
        var isLetterSeen = false;
        var sequence = m_completeLevelSequence = new Sequence(this)
            .AppendPause(fromDebug ? 0 : times.AnimationDelay)
            .Append(HideSurroundings)
            .AppendPause(times.ShowCompleteLevelWidgetDelay)
            .Append(() =>
            {
                isLetterSeen = true;
                widget.Initialize();
                // Kept with the other subscriptions, so that hiding the panel also ends the chance
                // to skip.
                m_compositeDisposable.Add(widget.AnimationSkipCommand.Subscribe(_ => OnCompleteLevelAnimationSkip(widget)));
            })
            .AppendPause(times.HideFieldDelay)
            .Append(() => FieldController.SetFade(isShow: false, immediate: false, isStageCompleted: false))
            .AppendPause(times.ShowResultDelay)
            .Append(ShowWinPanel);
        // Touches are blocked until the widget has been started. The second condition frees them
        // as well if the sequence ends before that.
        RaycastBlockerService.BlockDuring(Wait.Until(() => isLetterSeen || sequence.IsOver).AsTask()).Forget();
    }

    protected virtual void ShowWinPanel()
    {
        AdsModule.BannerAdsModule.DisplayBanner();
        EndgameController.ShowWinPanel();
    }

    /// <summary>
    /// DeInit comes before the menu is shown. The panel itself isn't hidden here; EndlessGamePanel
    /// does that after this call.
    /// </summary>
    protected virtual void OnLevelExit()
    {
        HintController.Hide(immediate: false);
        DeInit();
        ShowMenu();
    }

    /// <summary>Back to the menu from a level that can't be played.</summary>
    protected void Leave()
    {
        GameplayLoadingCore.HideLoading();
        // When building the level fails, InitAsync hasn't reached its own EndRestart, and the mark
        // would otherwise be carried over to the next level.
        LevelDataProvider.EndRestart();
        OnLevelExit();
        LevelExit.OnReturnToMenu();
    }

    protected override void OnDestroyed()
    {
        // The win sequence is created with this panel as its owner, so it is ended here too.
        Tweens.Kill(this);
        m_compositeDisposable.Dispose();
    }

    /// <summary>
    /// The order matters: the board has to exist before the elements are initialized with the
    /// level, and the loading screen goes before they are shown. Any error of the initializer but a
    /// cancellation is logged and leads back to the menu.
    /// </summary>
    async Task InitAsync(BaseLevelData levelData)
    {
        CurrentData = levelData;
        try
        {
            await GamePlayInitializer.Init(levelData);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // Better back in the menu than behind a loading screen that never goes.
            Log.Exception(e, this);
            Leave();
            return;
        }
        await GameplayLoadingCore.HideLoading();
        // Has to be read before SendStartLevelEvent, which marks the save as started. On a first
        // visit this is false and the StartLevel previews follow; on the next it is true, and
        // LevelReturnSignal and the EnterLevel previews follow.
        IsLevelStartedBefore = SaveLevelsController.GetSaveLevelData(levelData.GetLevelId()) is { LevelStarted: true };
        ShowElements(levelData, isStartLevel: !IsLevelStartedBefore);
        if (LevelDataProvider.IsRestartLevel)
        {
            LevelDataProvider.EndRestart();
            await RestartLevelController.TryRestartLevel(levelData, GetLevelMode());
        }
        ClearInterstitialCooldown();
        // Reads the save again instead of using IsLevelStartedBefore, so it goes by what the save
        // says after an attempted restart.
        SendStartLevelEvent(levelData);
        ShowKeyboard();
        m_complexLevelProgressWidget?.ShowWidget(levelData, isFirstStart: !IsLevelStartedBefore);
        SignalBus.TryFire(new LevelEnterSignal(levelData.GetLevelId()));
        if (IsLevelStartedBefore) SignalBus.TryFire(new LevelReturnSignal(levelData.GetLevelId()));
        ShowLevelPreviews(levelData, IsLevelStartedBefore ? ELevelPreviewTrigger.EnterLevel : ELevelPreviewTrigger.StartLevel).Forget();
    }

    void ApplyPalette()
    {
        var palette = PellorPaletteModule.GetCurrentVisualConfig(forceUpdate: true);
        // Inactive nodes are included, so that parts shown later already have the current colours.
        foreach (var binder in Node.FindAllBelow<PellorPaletteBinder>(inactive: true)) binder.Initialize(palette);
    }

    /// <summary>
    /// A started save gives only the enter event. One not yet started is marked and stored, then
    /// the attempt and the start are reported. Without a save the start is reported too, but no
    /// mark is written.
    /// </summary>
    void SendStartLevelEvent(BaseLevelData levelData)
    {
        var save = SaveLevelsController.GetSaveLevelData(levelData.GetLevelId());
        if (save is { LevelStarted: true })
        {
            Analytics.SendLevelEnterEvent();
            return;
        }
        if (save is not null)
        {
            save.LevelStarted = true;
            SaveLevelsController.SaveLevelData(save);
        }
        IncreaseAttemptsCount();
        SendLevelStartEvent(levelData);
        SignalBus.TryFire(new Play.LevelStartedSignal(levelData.GetLevelId()));
    }

    /// <summary>Leaves nothing but the solved board.</summary>
    protected virtual void HideSurroundings()
    {
        // ShowWinPanel brings the banner back.
        AdsModule.BannerAdsModule.HideBanner();
        KeyboardController.PlayCompleteLevelAnimation();
        HintController.Hide(immediate: false);
        FieldCounterController.Hide();
        m_complexLevelProgressWidget?.HideWidget();
        foreach (var element in m_gamePanelElements) element.HideElement();
    }

    void OnCompleteLevelAnimationSkip(LevelCompletedWidget widget)
    {
        // The field is set to null below, so a second skip ends here and doesn't open the win
        // panel again.
        if (m_completeLevelSequence is null) return;
        GameModel.SessionData.IsInHurry = true;
        widget.Dispose();
        m_completeLevelSequence.Kill();
        m_completeLevelSequence = null;
        // At once, as the killed sequence will no longer do it and the result opens right after.
        FieldController.SetFade(isShow: false, immediate: true, isStageCompleted: false);
        ShowWinPanel();
    }

    /// <summary>What changes while the board is built leads to one more board, not to two at once.</summary>
    void OnFieldSizeChanged()
    {
        m_hasPendingFieldSizeChange = true;
        // While a rebuild runs, only the mark above is set and the running loop picks it up. Three
        // changes during one build thus give one further pass.
        if (!m_isChangingFieldSize && CurrentData is { } level) RaycastBlockerService.BlockDuring(RebuildField(level)).Forget();
    }

    async Task RebuildField(BaseLevelData level)
    {
        m_isChangingFieldSize = true;
        try
        {
            while (m_hasPendingFieldSizeChange)
            {
                // Cleared before the build, so that a change arriving during the wait sets it
                // again and isn't lost.
                m_hasPendingFieldSizeChange = false;
                // With the last letters of a hint, another board comes anyway, or none.
                if (HintController.FinishOpening()) return;
                // Read before the field is taken down, to select the same place on the new board;
                // index 0 when nothing was selected.
                var selected = FieldController.PrimarySelectedCell?.Data.Index ?? 0;
                HintController.CancelChoice();
                GamePlayInitializer.DeInitializeField();
                // Elements are released before the new board is built; ShowElements below
                // initializes them again for it.
                foreach (var element in m_gamePanelElements) element.DeInitializeGamePanelElement();
                await GamePlayInitializer.InitializeField(level, isCompletedStage: false);
                FieldController.SelectCellByIndex(selected);
                FieldController.SetFade(isShow: true, immediate: false, isStageCompleted: false);
                FieldController.UpdateRootOffsets();
                ShowElements(level, isStartLevel: false);
                ShowLevelPreviews(level, ELevelPreviewTrigger.ChangeFieldSize).Forget();
            }
        }
        finally
        {
            // Runs on the early return and on errors too. If the mark stayed set, later size
            // changes would only wait and never be built.
            m_isChangingFieldSize = false;
        }
    }

    void OnSublevelCompletedSignal(SubLevelCompletedSignal signal)
    {
        // The last stage is left to the end of the level, which comes by its own signal.
        if (!signal.IsLastStage && CurrentData is { } level) CompleteStage(level, signal.IsDebug).Forget();
    }

    async Task CompleteStage(BaseLevelData level, bool isDebug)
    {
        HintController.CancelChoice();
        FieldController.DeselectCells();
        // Stored before the animation and the next board, so that a failure there doesn't cost the
        // player the solved stage.
        if (SaveLevelsController.GetSaveLevelData(level.GetLevelId()) is { } save)
        {
            save.CompleteStage();
            SaveLevelsController.SaveLevelData(save);
        }
        foreach (var element in m_gamePanelElements) element.DeInitializeGamePanelElement();
        try
        {
            m_subLevelCompletedWidget?.Bind(GamePlayInitializer);
            // With a widget, its animation carries the change of stage, through the initializer
            // bound above. SwitchStage is called only when there is none.
            await (m_subLevelCompletedWidget?.PlaySubLevelCompletedAnimation(level, isDebug) ?? SwitchStage(level));
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // The stage that was solved is saved.
            Log.Exception(e, this);
            Leave();
            return;
        }
        ShowElements(level, isStartLevel: false);
        SignalBus.TryFire(new SubLevelStartedSignal());
        await ShowLevelPreviews(level, ELevelPreviewTrigger.CompleteSubLevel);
    }

    /// <summary>Without any ado.</summary>
    async Task SwitchStage(BaseLevelData level)
    {
        // The next stage is built with touches blocked and only then reported and faded in.
        // CompleteStage waits for the advertisement as well, so the elements of the new stage
        // appear after it.
        await RaycastBlockerService.BlockDuring(GamePlayInitializer.CompleteStage(level));
        Analytics.SendLevelStageStartEvent(level);
        FieldController.SetFade(isShow: true, immediate: false, isStageCompleted: true);
        await AdsModule.InterstitialAdsModule.ShowBetweenStages(GetLevelMode(), DestroyToken);
    }

    /// <summary>
    /// Each element is initialized and shown before the next one's turn. On a change of board or
    /// level they were released beforehand.
    /// </summary>
    void ShowElements(BaseLevelData level, bool isStartLevel)
    {
        foreach (var element in m_gamePanelElements)
        {
            element.InitializeGamePanelElement(level, isStartLevel);
            element.ShowElement();
        }
    }
}
