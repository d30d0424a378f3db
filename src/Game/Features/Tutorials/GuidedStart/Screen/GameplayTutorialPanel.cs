/*
 * Runs the screen of one tutorial level by the flags in its data. ShowPanel says the first
 * sentence and starts the gameplay; once the board is ready, OnGameplayInitialized shows the
 * keyboard, the note, the hand or the button that the level asks for. Selecting a cell and typing
 * a key then lead from one lesson to the next, until the LevelEndSignal ends the guiding and
 * starts the celebration. All lessons share one hand and one pending delay, m_handDelay, so they
 * must go through PointLater and StopGuiding.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The screen of one level of the guided start. The Librarian speaks above the board, and a hand shows what to do next.</summary>
public sealed class GameplayTutorialPanel : UiPanelAnimated<GameplayTutorialPanelData>
{
    [Wired] internal Glyphora m_messageText = null!;
    [Wired] internal GameplayTutorialInfoWidget m_infoWidget = null!;
    [Wired] internal UIButtonWidget m_completeLevelButton = null!;
    [Wired] internal UiRect m_completeLevelButtonTutorialPoint = null!;
    [Wired] internal TutorialHandController m_handController = null!;
    /// <summary>From above: the first empty cell is in the first row, and below and beside it there is something to read.</summary>
    internal float m_fieldHandTutorialRotation = 165;

    /// <summary>Asks for a cell to be chosen.</summary>
    [Wired] internal CanvasGroup m_fieldTutorialCanvasGroup = null!;
    internal TweenFadeParameters m_fieldTutorialShowParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(Kit.ArriveTime);
    internal TweenFadeParameters m_fieldTutorialHideParameters = new TweenFadeParameters().Lasting(0.15f);
    internal TweenScaleParameters m_fieldTutorialShowScaleParameters = Kit.PopIn();
    internal List<ParticleSystem> m_completeLevelFxes = [];

    /// <summary>
    /// Giving either a new subscription disposes of the one before, and null just ends it, so
    /// neither can listen twice.
    /// </summary>
    readonly SerialDisposable m_levelEnd = new(), m_reminder = new();

    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;
    [Inject] readonly GameplayTutorialAnalytics m_tutorialAnalytics = null!;
    [Inject] readonly GameplayTutorialProvider m_provider = null!;
    [Inject] readonly IGameplayInitializer m_gameplayInitializer = null!;
    [Inject] readonly GameplayTutorialFieldController m_fieldController = null!;
    [Inject] readonly GameplayTutorialEndGameController m_endGameController = null!;
    [Inject] readonly BaseKeyboardController m_keyboardController = null!;
    [Inject] readonly FieldCounterController m_fieldCounterController = null!;

    /// <summary>There is one hand, and so one thing at most that it is about to point at.</summary>
    Tween? m_handDelay;

    GameplayTutorialPanelData Level => Data!;
    GameplayTutorialLocalData LocalData => m_provider.GetLocalData();
    /// <summary>
    /// Asked anew at each use, so it follows the board as cells are filled; null when none is
    /// empty.
    /// </summary>
    CellController? FirstEmptyCell => m_fieldController.EmptyCells.FirstOrDefault();

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Say(Level.Message);
        // Until a level shows its own button, the default button is the one that skips the board's
        // animation.
        m_defaultButton = m_fieldController.m_skipAnimationButton.m_targetButton;
        InitializeGameplay();
        // The info button has to wait for the counter, so it is started from this callback.
        if (Level.ShowMistakesCounter) m_fieldCounterController.Show(OnCounterShown);
        else m_fieldCounterController.Node.ActiveSelf = false;
    }

    /// <summary>The keys of the computer lead to the first cell and from cell to cell, though the arrows are not on the screen yet.</summary>
    public override void Tick()
    {
        // Keys count only while the panel is fully shown and no node has the selection; otherwise
        // they belong to that node.
        if (State != PanelState.Show || EventSystem.Current is { SelectedNode: not null }) return;
        // Without arrows on the screen there are no rows to change between: up lies the language.
        if (InputState.Current.WentDown(Key.UpArrow) && !Level.ShowArrowsAtKeyboard) UIManager.TryGetPanel<GameplayTutorialLanguagesPanel>()?.ChooseByKeys();
        else if (m_fieldController.PrimarySelectedCell is not { } selected)
        {
            // While no cell is selected, a typed letter leads to the first empty cell just as the
            // keys that follow the hand do, provided that the note asking for a cell is visible.
            if (!TutorialKeys.WantsToFollowHand && !TutorialKeys.HasTyped) return;
            // Not as by a click, after which nobody reads the sentence from its start.
            if (m_fieldTutorialCanvasGroup.Alpha > 0 && FirstEmptyCell is { } first && first.m_button.IsWithinReach())
                m_fieldController.SelectCell(first, withFireEvent: true, focusOnCell: true);
        }
        else if (TutorialKeys.WantsToFollowHand && !Level.ShowArrowsAtKeyboard && !InputState.Current.SubmitWentDown && selected.m_button.IsWithinReach())
        {
            // The left arrow goes back; the other keys that follow the hand go on to the next
            // cell.
            if (InputState.Current.WentDown(Key.LeftArrow)) m_keyboardController.InvokeEventPreviousCellButtonClicked();
            else m_keyboardController.InvokeEventNextCellButtonClicked();
        }
    }

    public override void HidePanel(bool hideInstant)
    {
        StopGuiding();
        // Ends the listening that InitializeGameplay began, so a later signal can't start the
        // celebration on a panel that is leaving.
        m_levelEnd.Disposable = null;
        m_infoWidget.Dispose();
        base.HidePanel(hideInstant);
    }

    public override void DeInitialize()
    {
        // The gameplay is taken down here and not in HidePanel, which only ends the guiding, the
        // listening and the info widget.
        m_gameplayInitializer.DeInit();
        base.DeInitialize();
    }

    /// <summary>
    /// The delays of the hand carry this object as their id, so none of them can fire on a
    /// destroyed panel.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    void InitializeGameplay()
    {
        // Not awaited: the lines below may run before the board is ready, and whatever needs its
        // cells belongs in OnGameplayInitialized. Autoselection is off because the level's own
        // flag decides on it there.
        m_gameplayInitializer.Init(Level.LevelData, OnGameplayInitialized, autoselectCell: false).Forget();
        SendStartLevelEvent();
        m_levelEnd.Disposable = SignalBus.Listen<LevelEndSignal>(OnLevelEnd);
        SignalBus.TryFire(new LevelEnterSignal(Level.LevelData.GetLevelId()));
    }

    /// <summary>Nothing is kept of these levels, so each start is a first one.</summary>
    void SendStartLevelEvent()
    {
        // Without save data for this level the assignment is skipped.
        m_saveLevelsController.GetSaveLevelData(Level.LevelData.GetLevelId())?.LevelStarted = true;
        if (!Level.IsSpecialLevel) m_analyticsProvider.SendStartLevelEvent(Level.LevelData);
        SignalBus.TryFire(new Play.LevelStartedSignal(Level.LevelData.GetLevelId()));
    }

    void OnGameplayInitialized()
    {
        // The board may become ready only when the panel is already on its way out; nothing must
        // be shown or subscribed then.
        if (State is PanelState.Hiding or PanelState.Hide) return;
        // Take(1) brings the keyboard just once, at the first selection. The subscription is made
        // before the selection by index below, so that one can't slip past it.
        if (Level.ShowKeyboardAtStart) ShowKeyboard();
        else Subscribe(m_fieldController.EventCellSelected.Take(1), _ => OnFirstCellSelected(), SubscriptionStage.Show);
        if (Level.EnableAutoselectCell) m_fieldController.SelectCellByIndex(0);
        // The lessons share one hand. If a level set both this flag and ShowFieldTutorial, the
        // later call would take the hand from the button.
        if (Level.CompleteLevelByButton) ShowCompleteLevelButton();
        if (Level.ShowFieldTutorial) ShowFieldTutorial();
    }

    void OnCounterShown()
    {
        if (Level.ShowInfoButton) m_infoWidget.Initialize();
    }

    void ShowFieldTutorial()
    {
        // A board without empty cells has nothing to choose.
        if (FirstEmptyCell is not { } cell) return;
        var note = m_fieldTutorialCanvasGroup;
        // The sequence belongs to the note, so OnFirstCellSelected can kill it even during its
        // pause; otherwise the note would appear after the cell had been chosen.
        new Sequence(note).AppendPause(LocalData.ShowFieldTutorialDelay)
            .Append(note.DOFade(m_fieldTutorialShowParameters))
            .Join(note.Node.DOScale(m_fieldTutorialShowScaleParameters, reset: true));
        // This delay runs beside the pause of the note, not after it: both count from now.
        PointLater(LocalData.FieldTutorialHandShowDelay, () => m_handController.PointAt(cell.SymbolTransform.Node, m_fieldHandTutorialRotation));
    }

    /// <summary>
    /// Moves from choosing a cell to typing: the hand and the note go away before the keyboard
    /// comes with its own lesson.
    /// </summary>
    void OnFirstCellSelected()
    {
        StopGuiding();
        Tweens.Kill(m_fieldTutorialCanvasGroup);
        m_fieldTutorialCanvasGroup.DOFade(m_fieldTutorialHideParameters);
        // Only the level that taught this step reports it; in others the first selection just
        // brings the keyboard.
        if (Level.ShowFieldTutorial) m_tutorialAnalytics.SendTutorialCompleteStep(GameplayTutorialStep.ChooseCell);
        ShowKeyboard();
    }

    void ShowKeyboard()
    {
        m_fieldController.PlayShowScrollAnimation();
        m_keyboardController.ShowWidget();
        m_keyboardController.SetArrowButtonsActive(Level.ShowArrowsAtKeyboard);
        if (Level.DisableKeyboardButtons) DisableKeyboardButtons();
        // With both flags set, the lesson of the first key goes first, and OnFirstKey starts the
        // reminders later. Starting both here would have them compete for the hand.
        if (Level.ShowKeyboardTutorial) ShowKeyboardTutorial();
        else if (Level.ShowKeyboardLoopTutorial) ShowLoopKeyboardTutorial();
    }

    void DisableKeyboardButtons()
    {
        // Keys whose letter isn't among the targets get the status of solved ones. If the targets
        // were E and T, those two alone would be left as they are.
        var needed = m_fieldController.GetTargetLetters();
        foreach (var key in m_keyboardController.KeyboardButtons)
            if (!needed.Contains(key.Symbol)) key.SetStatus(EKeyStatus.Solved, forceUpdate: false);
    }

    void ShowKeyboardTutorial()
    {
        Say("guide.type_letter", FirstEmptyCell?.Data.SymbolData.ResultValue.ToUpperInvariant());
        // The cell is looked up when the delay is over, so the hand goes to the key of the cell
        // that is first by then.
        PointLater(LocalData.ShowKeyboardTutorialDelay, () => PointAtKeyOf(FirstEmptyCell));
        m_keyboardController.EventClickedKeyboardSymbol += OnFirstKey;
        m_tutorialAnalytics.SendStartStepEvent(GameplayTutorialStep.ChooseKey);
    }

    void OnFirstKey(string symbol)
    {
        // Unsubscribing first makes this run for one key only. Any key counts, right or wrong.
        m_keyboardController.EventClickedKeyboardSymbol -= OnFirstKey;
        m_tutorialAnalytics.SendTutorialCompleteStep(GameplayTutorialStep.ChooseKey);
        // When that key has filled the last cell, the message and the hand are left to OnLevelEnd.
        if (m_fieldController.IsFieldCompleted()) return;
        StopGuiding();
        Say("guide.the_others");
        if (Level.ShowKeyboardLoopTutorial) ShowLoopKeyboardTutorial();
    }

    void ShowLoopKeyboardTutorial()
    {
        // Each change of the active cell withdraws the hand and starts the wait again, so the hand
        // comes only after a full interval on the same cell.
        m_reminder.Disposable = SignalBus.Listen<ActiveCellChangedSignal>(RestartReminder);
        RestartReminder();
    }

    /// <summary>It taps twice and goes for a while: it covers keys that the player may want.</summary>
    void RestartReminder() => PointLater(LocalData.ShowKeyboardTutorialHandLoopInterval, () =>
    {
        PointAtKeyOf(m_fieldController.PrimarySelectedCell);
        // Closes the circle: wait, point, let the hand tap twice, then RestartReminder withdraws
        // it and waits again. Kept in m_handDelay, so that PointLater and StopGuiding can break
        // the circle at this stage too.
        m_handDelay = Tween.After(TutorialHandController.TwoTaps, RestartReminder).SetId(this);
    });

    void ShowCompleteLevelButton()
    {
        m_completeLevelButton.SetText(Terms.Translate(Level.CompleteLevelButtonText));
        m_completeLevelButton.AddListener(OnCompleteLevelButtonClicked);
        m_completeLevelButton.Node.ActiveSelf = true;
        m_completeLevelButton.Node.DOScale(Kit.PopIn(), reset: true);
        // Takes over from the skip button that ShowPanel had set.
        m_defaultButton = m_completeLevelButton.m_targetButton;
        PointLater(LocalData.ShowCompleteLevelButtonTutorialDelay, () => m_handController.PointAt(m_completeLevelButtonTutorialPoint.Node));
    }

    void OnCompleteLevelButtonClicked()
    {
        // Removed before the win, so that a second click while the panel is leaving can't win
        // again.
        m_completeLevelButton.RemoveListener(OnCompleteLevelButtonClicked);
        m_endGameController.Win(m_fieldController);
    }

    void OnLevelEnd()
    {
        // Comes first, or a reminder could still send the hand over the finished board.
        StopGuiding();
        m_keyboardController.PlayCompleteLevelAnimation();
        m_fieldCounterController.Hide();
        if (!Level.PlayFxOnCompleteLevel) return;
        m_fieldController.PLayHideScrollAnimation();
        // The term is built from the position, so position 2 says guide.solved_2. The levels that
        // set PlayFxOnCompleteLevel stand at positions 1 to 3, and a further one would need a term
        // of its own.
        Say($"guide.solved_{m_provider.Position}");
        m_vibrationController.PlayVibration(VibrationTrigger.LevelComplete);
        foreach (var effect in m_completeLevelFxes) effect.Play();
    }

    void Say(string term, params ReadOnlySpan<object?> values)
    {
        m_messageText.SetText(Terms.Translate(term, values));
        // The reset lets each new sentence fade in from the start, even if the last one was still
        // fading.
        m_messageText.DOFade(m_fieldTutorialShowParameters, reset: true);
    }

    void PointAtKeyOf(CellController? cell)
    {
        // Without a selected cell, or a key for its letter, the hand just stays away.
        if (cell is not null && m_keyboardController.GetKeyboardButton(cell.Data.SymbolData.ResultValue) is { } key)
            m_handController.PointAt(key.Node, shift: TutorialHandController.BelowLetter);
    }

    /// <summary>
    /// The only way to plan a move of the hand: the earlier plan is dropped and the hand withdrawn
    /// before the new delay starts, so two lessons can't both point.
    /// </summary>
    void PointLater(float delay, Action point)
    {
        m_handDelay?.Kill();
        m_handController.Withdraw();
        m_handDelay = Tween.After(delay, point).SetId(this);
    }

    void StopGuiding()
    {
        // The subscription must end along with the delay, or the next change of cell would bring
        // the hand back.
        m_reminder.Disposable = null;
        m_handDelay?.Kill();
        m_handController.Withdraw();
    }
}
