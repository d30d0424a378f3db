using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Solitaire;

/// <param name="CompleteCharactersBeforeFill">Letters found since the deal before.</param>
public readonly record struct SolitaireFillHandInfo(SolitaireFillHandReason Reason, int HandCardsCountBeforeFill, int CompleteCharactersBeforeFill);

/// <summary>
/// The keyboard of a level that is played with cards. There is one card for each empty cell; the board takes a card from the hand like a
/// typed letter, and the card goes when the letter is right. The models change at once, and the cards that are seen fly after them.
/// </summary>
public sealed class SolitaireDeckController : AbstractKeyboardController
{
    public const float Height = 560;
    const string ResetPlacement = "solitaire_reset_deck";

    [Wired] internal SolitaireDeckView m_deckView = null!;
    [Wired] internal SolitaireCardsStackView m_stackView = null!;
    [Wired] internal SolitaireCardsHandView m_handView = null!;
    [Wired] internal StepButtonController m_previewButton = null!, m_nextButton = null!;
    [Wired] internal SolitaireStackTutorialPresenter m_stackTutorialPresenter = null!;

    [Inject] readonly SolitaireFactory m_solitaireFactory = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly SolitaireDataProvider m_dataProvider = null!;
    [Inject] readonly ISolitaireGameplayProvider m_gameplayProvider = null!;
    [Inject] readonly IAdsModule m_adsModule = null!;

    readonly CompositeDisposable m_lifeTimeDisposables = [];
    /// <summary>Letters that were found while cards were on their way, whose own cards still have to go.</summary>
    readonly Queue<string> m_foundLetters = [];
    Tween? m_firstDeal;
    bool m_isInputAllowed;

    /// <summary>Cards are about to be dealt.</summary>
    public ReactiveCommand<SolitaireFillHandInfo> EventHandStartFill { get; } = new();

    public ReactiveCommand EventDeckStartReset { get; } = new();

    /// <summary>The player has emptied the hand, and has a new one.</summary>
    public ReactiveCommand EventHandAutoFilled { get; } = new();

    public ReactiveCommand EventDeckUndo { get; } = new();

    /// <summary>Of the hand of whichever stage is played.</summary>
    public ReactiveCommand EventHandChanged { get; } = new();

    /// <summary>Cards have come or gone.</summary>
    public ReactiveCommand EventDeckChanged { get; } = new();

    /// <summary>The same, once all others have reacted: the time to save.</summary>
    public ReactiveCommand EventDeckUpdated { get; } = new();

    public SolitaireCardsStackController StackController { get; private set; } = null!;
    public SolitaireCardsHandController HandController { get; private set; } = null!;
    public SolitaireStackTutorialPresenter StackTutorialPresenter => m_stackTutorialPresenter;

    /// <summary>A level without cards never is.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>Cards are dealt or taken back. That keeps the player's hands off them, whoever says that input may go on.</summary>
    public bool IsBusy
    {
        get;
        private set
        {
            field = value;
            UpdateInput();
            TakeFoundCards();
        }
    }

    /// <summary>Letters found since the last deal.</summary>
    public int CompleteCharactersBeforeHandFillCounter { get; private set; }

    public override Vector2 KeyboardOffsetMin => default;
    public override Vector2 KeyboardOffsetMax => new(0, Height);

    SolitaireCardsHandModel Hand => HandController.Model;
    bool IsStackEmpty => StackController.GetCardsCount() == 0;

    public override void Init(BaseLevelData levelData, SaveLevelData saveLevelData)
    {
        if (IsInitialized || m_gameplayProvider.GetCardsCountMax() is not (> 0 and var deckSize)) return;
        var saved = saveLevelData.SolitaireDeckStorage;
        StackController = m_solitaireFactory.CreateStackController(m_gameplayProvider.GetDeckInitialCardsValues(saveLevelData), m_stackView, deckSize);
        HandController = m_solitaireFactory.CreateCardsHandController(m_gameplayProvider.GetHandInitialCardsValues(saveLevelData), m_handView);
        (Hand.IsCardsInHandFresh, Hand.FreshCounter, Hand.FillCardsCount) = (saved.IsCardsInHandFresh, saved.FreshCounter, saved.FillCardsCount);
        CompleteCharactersBeforeHandFillCounter = saved.CompleteCharactersBeforeHandFillCounter;
        Listen();
        UpdateDeckView();
        (IsInitialized, m_isInputAllowed, IsBusy) = (true, true, false);
        if (saveLevelData.LevelStarted) FillEmptyHand(SolitaireFillHandReason.AutoFill);
        else m_firstDeal = Tween.After(m_dataProvider.GetAnimationsParameters().StartDealingCardsDelaySeconds, () => FillEmptyHand(SolitaireFillHandReason.FillOnLevelStart));
    }

    public override void Deinit()
    {
        if (!IsInitialized) return;
        // Their cards must not be there again when the level is taken up.
        while (m_foundLetters.Count > 0) IsBusy = false;
        IsInitialized = IsBusy = false;
        StopListening();
        StackController.Dispose();
        HandController.Dispose();
        // Those that were played a moment ago belong to neither.
        foreach (var card in Node.FindAllBelow<SolitaireCardView>(inactive: true)) card.Despawn();
    }

    public override void SetInteractableKeysSymbol(bool isActive)
    {
        m_isInputAllowed = isActive;
        UpdateInput();
    }

    /// <summary>Cards don't tell how far their letters are solved.</summary>
    public override void UpdateKeyboardButtons(bool forceUpdate)
    {
    }

    public override void PlayLetterCompleted(string value, Action? endCallback = null) => endCallback?.Invoke();

    public void FillHandByCardsFromDeck(SolitaireFillHandReason reason)
    {
        var cards = StackController.Model.PopCards(Hand.SlotsCount);
        IsBusy = cards.Count > 0;
        if (cards.Count == 0) return;
        EventHandStartFill.Execute(new(reason, Hand.GetCardsCount(), CompleteCharactersBeforeHandFillCounter));
        HandController.PutCardsInHand(cards, m_stackView.ContentRoot.Position, byAutoFill: reason != SolitaireFillHandReason.DeckClick, () => IsBusy = false);
        StackController.UpdateVisibleCardsInDeck();
        CompleteCharactersBeforeHandFillCounter = 0;
        NotifyDeckChanged();
    }

    /// <summary>Puts the latest deal back, as it lay.</summary>
    public void UndoDeckDeal()
    {
        var cards = Hand.PopCardsByOrdering(Hand.FillCardsCount);
        // Only the last deal of a deck can have been smaller.
        Hand.FillCardsCount = Hand.SlotsCount;
        if (cards.Count == 0) return;
        PutBack(cards, () => IsBusy = false);
        EventDeckUndo.Execute(Unit.Default);
        NotifyDeckChanged();
    }

    /// <summary>Sends a card with the cell's letter there: from the deck if it has one, so that the hand stays as it is.</summary>
    /// <param name="onFinish">Told whether one has arrived.</param>
    public void TryResolveLetterByHint(CellController cell, Action<bool> onFinish)
    {
        var (symbol, target) = (cell.Data.SymbolData.ResultValue, cell.SymbolTransform.Middle());
        if (StackController.TryMoveCardToTarget(symbol, target, Arrive) || HandController.TryMoveCardToTarget(symbol, target, Arrive))
        {
            UpdateDeckView();
            return;
        }
        onFinish(false);
        NotifyDeckChanged();

        void Arrive() => onFinish(true);
    }

    protected override void OnDestroyed()
    {
        StopListening();
        base.OnDestroyed();
    }

    void Listen()
    {
        m_previewButton.SetKeyboardController(this);
        m_nextButton.SetKeyboardController(this);
        m_lifeTimeDisposables.Add(StackController.EventStackClicked.Subscribe(_ => OnStackClicked()));
        m_lifeTimeDisposables.Add(HandController.EventLetterClicked.Subscribe(InvokeEventClickedKeyboard));
        m_lifeTimeDisposables.Add(Hand.EventHandChanged.Subscribe(OnHandChanged));
        m_lifeTimeDisposables.Add(m_signalBus.Listen<LetterDecryptSignal>(OnLetterDecrypted));
        m_lifeTimeDisposables.Add(m_signalBus.Listen<LevelMistakeMadeSignal>(_ => HandController.PlayMistakeSelectedCard()));
    }

    void StopListening()
    {
        m_firstDeal?.Kill();
        m_lifeTimeDisposables.Clear();
    }

    void UpdateInput()
    {
        m_canvasGroup.IsInteractable = m_isInputAllowed;
        m_handView.SetInteractable(m_isInputAllowed && !IsBusy);
        m_stackView.SetInteractable(m_isInputAllowed && !IsBusy);
    }

    bool FillEmptyHand(SolitaireFillHandReason reason)
    {
        if (!Hand.IsHandEmpty() || IsStackEmpty) return false;
        FillHandByCardsFromDeck(reason);
        return true;
    }

    void OnHandChanged(HandChangeData change)
    {
        EventHandChanged.Execute(Unit.Default);
        if (!change.ByHint && FillEmptyHand(SolitaireFillHandReason.AutoFill)) EventHandAutoFilled.Execute(Unit.Default);
    }

    void OnStackClicked()
    {
        if (IsBusy) return;
        if (!IsStackEmpty) Draw();
        else if (m_gameplayProvider.IsResetDeckForAd()) m_adsModule.RewardedAdsModule.Watch(ResetPlacement, ResetDeck).Forget();
        else ResetDeck();
    }

    /// <summary>Cards that could be laid without any thought shake before they are covered.</summary>
    void Draw()
    {
        IsBusy = true;
        var reason = Hand.IsHandEmpty() ? SolitaireFillHandReason.AutoFill : SolitaireFillHandReason.DeckClick;
        HandController.PlayShakeAnimationForCardsWithKnownCipher(m_gameplayProvider.GetCiphersForShakeAnimation(Hand), () => FillHandByCardsFromDeck(reason));
    }

    /// <summary>The hand becomes the deck, in the order in which it was dealt.</summary>
    void ResetDeck()
    {
        // A video may outlast its level.
        if (!IsInitialized || IsBusy) return;
        EventDeckStartReset.Execute(Unit.Default);
        m_deckView.PlayResetDeckAnimation();
        Hand.FreshCounter = 0;
        var cards = Hand.PopCardsByOrdering(Hand.GetCardsCount());
        Hand.ResetCardsOrdering();
        if (cards.Count == 0) return;
        PutBack(cards, () => FillHandByCardsFromDeck(SolitaireFillHandReason.FillAfterReset));
        NotifyDeckChanged();
    }

    void PutBack(List<SolitaireCardController> cards, Action onStacked)
    {
        IsBusy = true;
        StackController.PutCardsInStack(cards, m_handView.BufferRoot, () => StackController.UpdateVisibleCardsInDeck(instant: false, onStacked));
    }

    void OnLetterDecrypted(LetterDecryptSignal signal)
    {
        CompleteCharactersBeforeHandFillCounter++;
        // A hint has brought its card along.
        if (signal is { IsHint: true, ByFirework: false }) return;
        m_foundLetters.Enqueue(signal.Letter);
        TakeFoundCards();
    }

    void TakeFoundCards()
    {
        while (!IsBusy && m_foundLetters.TryDequeue(out var letter))
        {
            if (!HandController.TryRemoveSelectedCardFromHand(letter)) StackController.RemoveCardFromStack(letter);
            NotifyDeckChanged();
        }
    }

    void NotifyDeckChanged()
    {
        UpdateDeckView();
        EventDeckChanged.Execute(Unit.Default);
        EventDeckUpdated.Execute(Unit.Default);
    }

    void UpdateDeckView() => m_deckView.SetAdIconActive(IsStackEmpty && m_gameplayProvider.IsResetDeckForAd());
}
