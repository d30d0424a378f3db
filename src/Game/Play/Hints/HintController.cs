/*
 * Runs a level's hint button from Initialize to DeInitialize. Initialize picks one hint behaviour
 * by the active boosters and hooks up the level's events; ActivateHint swaps the behaviour later.
 * The behaviour reports back through three events, which become signals on the bus and, for a used
 * hint, one hint less in HintStorageModel. The stored count reaches the badge through
 * UpdateCounterView, and moves, revival, tutorials and the end of the game start or stop the
 * pointing finger. Whatever Initialize subscribes, DeInitialize must release.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play.Hints;

/// <summary>The hint button of a level's screen, and the player's hints behind it.</summary>
public class HintController : UiComponent
{
    [Wired] internal UiRect m_root = null!, m_buttonRect = null!, m_counterRoot = null!;
    [Wired] internal HintTutorialFingerWidget m_fingerWidget = null!;
    [Wired] internal HintBehaviourFactory m_hintBehaviourFactory = null!;
    /// <summary>Everything that can be touched here.</summary>
    [Wired] internal CanvasGroup m_targetCanvasGroup = null!;
    internal TweenAnchorMoveParameters m_showParameters = new TweenAnchorMoveParameters().Lasting(0.25f, TweenEase.OutCubic);
    /// <summary>
    /// A shift of 300 clears the screen's edge: the template's button takes up no more than its
    /// Size and Right together, 148 + 42 = 190.
    /// </summary>
    internal TweenAnchorMoveParameters m_hideParameters = new TweenAnchorMoveParameters { TargetPosition = new(300, 0) }.Lasting(0.25f, TweenEase.InQuad);

    readonly CompositeDisposable m_subscriptions = [];
    /// <summary>
    /// Each holder keeps one subscription: a new value disposes the one before, and null drops it
    /// but leaves the holder usable for the next Initialize.
    /// </summary>
    readonly SerialDisposable m_boosterSubscription = new(), m_tutorialSubscription = new(), m_counterSubscription = new();
    BaseHintBehaviour? m_currentBehaviour;
    BaseLevelData? m_levelData;
    /// <summary>
    /// m_isRewardedButtonShown remembers whether the last refresh found no hints, so that the
    /// analytics hear of the video offer once and not at every refresh.
    /// </summary>
    bool m_isInitialized, m_isRewardedButtonShown;

    public UiRect ButtonRect => m_buttonRect;
    public UiRect CounterRoot => m_counterRoot;
    public HintTutorialFingerWidget TutorialFingerWidget => m_fingerWidget;
    public string LevelId => m_levelData?.GetLevelId() ?? "";

    [Inject] public BaseFieldController FieldController { get; private set; } = null!;
    [Inject] BaseEndgameController EndGameController { get; set; } = null!;
    [Inject] ITutorialProvider TutorialProvider { get; set; } = null!;
    [Inject] TutorialProgressProvider TutorialProgressProvider { get; set; } = null!;
    [Inject] HintStorageModel HintStorageModel { get; set; } = null!;
    [Inject] HintConfig HintConfig { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] ILevelBoosterCore LevelBoosterCore { get; set; } = null!;

    public virtual void Initialize(BaseLevelData levelData)
    {
        // A second call without DeInitialize would otherwise leave two sets of handlers, and one
        // used hint would be paid for twice.
        if (m_isInitialized) DeInitialize();
        m_isInitialized = true;
        m_levelData = levelData;
        // Acts only on a negative count, so a player who has spent down to 0 gets nothing again at
        // the next level.
        HintStorageModel.InitializeStartHints(HintConfig.StartHintCount);
        // When both boosters are active, VelkHint wins, as it is asked first.
        InitializeBehaviour(
            LevelBoosterCore.IsBoosterActive(EGameBoosterType.VelkHint) ? EHintType.SameCiphersHint
            : LevelBoosterCore.IsBoosterActive(EGameBoosterType.SuperHint) ? EHintType.TripleHint
            : EHintType.Default);

        // Must be reset before UpdateCounterView below, so that a level begun without hints
        // reports its video offer even if the level before did.
        m_isRewardedButtonShown = false;
        // While a tutorial is due, the button is unseen and lets touches through to what lies
        // under it.
        var isShown = !TutorialProvider.NeedToStartTutorial();
        m_targetCanvasGroup.Alpha = isShown ? 1 : 0;
        m_targetCanvasGroup.IsInteractable = m_targetCanvasGroup.BlocksRaycasts = isShown;
        UpdateCounterView(fromInitialize: true);

        // A booster that is active already is shown at once, with a delay; only without it is
        // there an activation to wait for.
        if (LevelBoosterCore.IsBoosterActive(EGameBoosterType.ExtraRwHint)) OnBoosterActivated(EGameBoosterType.ExtraRwHint, withDelay: true);
        else m_boosterSubscription.Disposable = LevelBoosterCore.BoosterActivatedCommand.Subscribe(booster => OnBoosterActivated(booster, withDelay: false));

        SignalBus.Listen<LevelReviveSignal>(m_subscriptions, OnLevelRevive);
        SignalBus.Listen<LevelEndMoveSignal>(m_subscriptions, OnEndMove);
        SignalBus.Listen<NoAdsPurchasedSignal>(m_subscriptions, OnHintsCountChanged);
        SignalBus.Listen<RewardedAdWatchedSignal>(m_subscriptions, OnHelped);
        EndGameController.EventGameFailed += OnGameFailed;
        EndGameController.EventGameEnd += OnGameEnd;
        HintStorageModel.OnHintsCountChanged += OnHintsCountChanged;
        GameHost.Current.Quitting.Add(CompleteOpening);
        FieldController.EventLetterTyped += CompleteOpening;
        // Shows a number sent by others without touching the stored count; the next
        // UpdateCounterView puts the stored one back.
        m_counterSubscription.Disposable = HintStorageModel.EventSetCounterView.Subscribe(count => m_currentBehaviour?.UpdateHintCountView(count, fromInitialize: false));
        FollowTutorial();
        m_fingerWidget.StartFingerCounter();
    }

    public virtual void DeInitialize()
    {
        // OnDestroyed calls this too, often after an explicit call, and the handlers must be
        // released just once.
        if (!m_isInitialized) return;
        m_isInitialized = false;
        // Clear, not Dispose: a disposed CompositeDisposable would drop at once whatever the next
        // Initialize adds to it.
        m_subscriptions.Clear();
        EndGameController.EventGameFailed -= OnGameFailed;
        EndGameController.EventGameEnd -= OnGameEnd;
        HintStorageModel.OnHintsCountChanged -= OnHintsCountChanged;
        GameHost.Current.Quitting.Remove(CompleteOpening);
        FieldController.EventLetterTyped -= CompleteOpening;
        foreach (var subscription in (ReadOnlySpan<SerialDisposable>)[m_boosterSubscription, m_tutorialSubscription, m_counterSubscription])
            subscription.Disposable = null;
        ReleaseBehaviour();
        m_fingerWidget.StopFinger();
    }

    /// <summary>For a board that is about to go, while the player may be choosing one of its cells.</summary>
    public void CancelChoice() => m_currentBehaviour?.CancelChoice(withSelectCell: false);

    /// <inheritdoc cref="BaseHintBehaviour.FinishOpening"/>
    public bool FinishOpening() => m_currentBehaviour?.FinishOpening() == true;

    public virtual void Show(bool immediate) => Move(m_showParameters, immediate);

    public virtual void Hide(bool immediate)
    {
        // The finger has its own timer, which would go on and point at a button that has left the
        // screen.
        m_fingerWidget.StopFinger();
        Move(m_hideParameters, immediate);
    }

    /// <summary>A booster has arrived at the button and changes what its hints open.</summary>
    public void ActivateHint(EHintType hintType)
    {
        // Both calls must come before InitializeBehaviour, which replaces m_currentBehaviour:
        // afterwards they would reach the new behaviour, and the old one's opening would not be
        // finished.
        FinishOpening();
        m_currentBehaviour?.CancelChoice(withSelectCell: true);
        InitializeBehaviour(hintType);
        // Another booster may have made videos worth more.
        UpdateCounterView(fromInitialize: false);
        m_currentBehaviour!.PlayActivation();
    }

    /// <summary>Where boosters fly.</summary>
    public UiRect? GetIconTransform() => m_currentBehaviour?.GetIconTransform;

    /// <summary>
    /// May be −1 before the first hints are given; the checks here ask for less than 1, so that
    /// counts as none.
    /// </summary>
    public int GetCurrentHintCount() => HintStorageModel.Data.HintCount;

    /// <summary>
    /// Only stores and saves: no signal is sent and the counter is not refreshed, unlike in
    /// AddHintsCount.
    /// </summary>
    public void SetHintsCount(int count)
    {
        HintStorageModel.Data.HintCount = count;
        HintStorageModel.Save();
    }

    /// <summary>Below 1 spends some.</summary>
    public void AddHintsCount(int value)
    {
        // Changes the data directly and not through the model's AddHintsCount, so
        // OnHintsCountChanged is not raised; the refresh at the end takes its place. With 3 hints,
        // −1 stores 2 and sends HintSpendSignal, while +2 stores 5 and sends HintClaimedSignal(2).
        HintStorageModel.Data.HintCount += value;
        HintStorageModel.Save();
        if (value < 1) SignalBus.TryFire(new HintSpendSignal());
        else SignalBus.TryFire(new HintClaimedSignal(value));
        UpdateCounterView(fromInitialize: false);
    }

    /// <summary>Keeps the counter as it is while hints are on their way to it.</summary>
    public void FreezeView(bool freeze) => HintStorageModel.EnableViewAutoUpdate = !freeze;

    /// <summary>
    /// Leaves Alpha and BlocksRaycasts as Initialize set them, so the button stays in sight when it
    /// can't be used.
    /// </summary>
    public void SetInteractable(bool isActive) => m_targetCanvasGroup.IsInteractable = isActive;

    protected override void OnDestroyed()
    {
        DeInitialize();
        Tweens.Kill(this);
    }

    void InitializeBehaviour(EHintType hintType)
    {
        // The old behaviour goes first, so that no more than one is ever wired to the handlers
        // below.
        ReleaseBehaviour();
        var behaviour = m_currentBehaviour = m_hintBehaviourFactory.GetCurrentBehaviour(hintType);
        // Subscribed before Initialize, so that nothing the behaviour raises while it starts is
        // lost.
        behaviour.OnHintDeactivatedEvent += FireHintDeactivatedEvent;
        behaviour.OnHintActivatedEvent += FireHintActivatedEvent;
        behaviour.OnHintUsedEvent += FireSpendHintEvent;
        behaviour.Initialize(this);
        behaviour.UpdateHintCountView(GetCurrentHintCount(), fromInitialize: true);
    }

    void ReleaseBehaviour()
    {
        if (m_currentBehaviour is not { } behaviour) return;
        // Comes while the handlers are still attached, so that the end of a choice can still go
        // out as a signal. When a scene is torn down, the behaviour may be destroyed before this
        // controller; then only the handlers are taken off.
        if (!behaviour.IsDestroyed) behaviour.CancelChoice(withSelectCell: false);
        m_currentBehaviour = null;
        behaviour.OnHintDeactivatedEvent -= FireHintDeactivatedEvent;
        behaviour.OnHintActivatedEvent -= FireHintActivatedEvent;
        behaviour.OnHintUsedEvent -= FireSpendHintEvent;
        if (!behaviour.IsDestroyed) behaviour.DeInitialize();
    }

    void UpdateCounterView(bool fromInitialize)
    {
        var count = GetCurrentHintCount();
        m_currentBehaviour?.UpdateHintCountView(count, fromInitialize);
        // Reports only the step from some hints to none: 1 → 0 sends one request, 0 → 0 sends
        // none, and 0 → 2 → 0 sends another.
        if (count < 1 && !m_isRewardedButtonShown) AnalyticsProvider.SendRewardedRequestEvent(HintsConstants.ClassicHintName);
        m_isRewardedButtonShown = count < 1;
    }

    /// <summary>
    /// The property gives its present value on subscribing, so the finger is stopped or begins to
    /// wait right away and not only at the next change.
    /// </summary>
    void FollowTutorial() => m_tutorialSubscription.Disposable = TutorialProgressProvider.TutorialIsProgress.Subscribe(isProgress =>
    {
        if (isProgress) m_fingerWidget.StopFinger();
        else AwaitIdleness();
    });

    void OnBoosterActivated(EGameBoosterType booster, bool withDelay)
    {
        // The animation shows what the booster adds to a video, which matters only while the
        // button offers one.
        if (booster == EGameBoosterType.ExtraRwHint && GetCurrentHintCount() < 1) m_currentBehaviour?.PlayExtraRwActivateAnimation(withDelay);
    }

    void OnLevelRevive(LevelReviveSignal signal)
    {
        // Takes back what OnGameFailed did: the tutorial is followed again and the button can be
        // touched.
        FollowTutorial();
        AwaitIdleness();
        SetInteractable(true);
    }

    void OnEndMove(LevelEndMoveSignal signal) => AwaitIdleness();

    /// <summary>Nobody who is choosing a cell has to be shown the hints.</summary>
    void AwaitIdleness()
    {
        if (m_currentBehaviour is not { IsChoosing: true }) m_fingerWidget.StartFingerCounter();
    }

    void OnGameFailed()
    {
        // Otherwise a tutorial that ends after the game is lost would set the finger waiting
        // again.
        m_tutorialSubscription.Disposable = null;
        Stop();
    }

    void OnGameEnd(string levelId) => Stop();

    /// <summary>Or what new ones cost.</summary>
    void OnHintsCountChanged() => UpdateCounterView(fromInitialize: false);

    /// <summary>That may have been the day's last help for nothing. The booster's own look tells no price.</summary>
    void OnHelped()
    {
        if (!LevelBoosterCore.IsBoosterActive(EGameBoosterType.ExtraRwHint)) UpdateCounterView(fromInitialize: false);
    }

    /// <summary>What a hint has yet to reach is paid for: neither the end of the game nor a slip that loses the level may come before it.</summary>
    void CompleteOpening() => FinishOpening();

    void Stop()
    {
        m_fingerWidget.StopFinger();
        SetInteractable(false);
    }

    void FireHintActivatedEvent() => SignalBus.TryFire(new HintStatusChangedSignal(true));

    void FireHintDeactivatedEvent() => SignalBus.TryFire(new HintStatusChangedSignal(false));

    void FireSpendHintEvent()
    {
        AnalyticsProvider.SendGameSpendItemEvent("hint", HintsConstants.ClassicHintName, 1, "ingame_spend", includeInGameParameters: true);
        // One use costs one hint, whichever behaviour reports it; this call also saves, sends
        // HintSpendSignal and refreshes the counter.
        AddHintsCount(-1);
    }

    void Move(TweenAnchorMoveParameters parameters, bool immediate)
    {
        // Show and Hide share this id, so a move still under way can't pull against the new one,
        // nor overwrite an immediate position.
        Tweens.Kill(this);
        if (immediate) m_root.AnchoredPosition = parameters.TargetPosition;
        else m_root.DOAnchorPos(parameters).SetId(this);
    }
}
