using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>
/// A hint of the card table. Its count is saved whenever it changes; without any left, its button offers a video. Rewards find it as a counter.
/// </summary>
public abstract class BaseSolitaireHintController<TView> : Component, ICounter where TView : BaseSolitaireHintView
{
    internal string m_rewardedAdPlacement = "hint_from_hand";

    [Inject] readonly BaseEndgameController m_endGameController = null!;
    [Inject] readonly IAdsModule m_adsModule = null!;
    [Inject] readonly ICountersContainer m_countersContainer = null!;
    [Inject] readonly AnalyticsProvider m_analytics = null!;

    ISolitaireHintsModel m_hintsModel = null!;
    bool m_enableViewAutoUpdate = true, m_isAnswering;

    public SolitaireHintModel Model { get; private set; } = null!;
    public TView View { get; private set; } = null!;

    public abstract string CounterId { get; }
    public int CounterPriority => 0;
    public Node CounterTransform => View.Node;

    [Inject] protected SignalBus SignalBus { get; private set; } = null!;
    [Inject] protected SolitaireDeckController DeckController { get; private set; } = null!;
    [Inject] protected BaseFieldController FieldController { get; private set; } = null!;

    protected CompositeDisposable LifeTimeDisposables { get; } = [];
    protected abstract SolitaireHintType HintType { get; }
    protected SolitaireCardsHandModel Hand => DeckController.HandController.Model;

    public virtual void Initialize(ISolitaireHintsModel hintsModel, TView view)
    {
        (m_hintsModel, Model, View) = (hintsModel, new(HintType, hintsModel.GetHintsCount(HintType)), view);
        LifeTimeDisposables.Add(SignalBus.Listen<LevelReviveSignal>(_ => view.SetInteractable(true)));
        LifeTimeDisposables.Add(SignalBus.Listen<LevelCompletedSignal>(_ => m_countersContainer.UnregisterCounter(this)));
        LifeTimeDisposables.Add(Model.EventHintsCountChanged.Subscribe(OnHintCountChanged));
        LifeTimeDisposables.Add(view.EventButtonClicked.Subscribe(_ => OnViewClicked().Forget()));
        m_endGameController.EventGameFailed += OnGameFailed;
        m_endGameController.EventGameEnd += OnGameEnd;
        view.SetInteractable(true);
        FreezeView(false);
        m_countersContainer.RegisterCounter(this);
    }

    public virtual void DeInitialize()
    {
        LifeTimeDisposables.Clear();
        m_endGameController.EventGameFailed -= OnGameFailed;
        m_endGameController.EventGameEnd -= OnGameEnd;
        m_countersContainer.UnregisterCounter(this);
    }

    public float GetCounterValue() => Model.HintsCount;

    public void SetCounterValue(float value) => Model.SetHintsCount((int)value);

    public void SetViewValue(float value) => View.SetHintsCount((int)value);

    public void FreezeView(bool isFrozen)
    {
        m_enableViewAutoUpdate = !isFrozen;
        if (!isFrozen) SetViewValue(Model.HintsCount);
    }

    protected abstract bool IsHintAvailable();

    protected abstract void UseHint();

    /// <summary>A hint could do nothing now.</summary>
    protected virtual void OnHintRefused()
    {
    }

    protected void Spend(string itemId)
    {
        Model.IncreaseHintsCount(-1);
        m_analytics.SendGameSpendItemEvent("hint", itemId, 1, "ingame_spend", includeInGameParameters: true);
    }

    protected void FireHintUsedEvent(CellController? cell) =>
        SignalBus.TryFire(new BoosterUsedSignal(FieldController.LevelId, m_rewardedAdPlacement, cell, FieldController.GetOpenCharactersCount()));

    protected override void OnDestroyed()
    {
        if (Model is not null) DeInitialize();
    }

    /// <summary>What is asked for during a deal is answered when the cards lie. Until those lie that the hint itself has moved, a second click means the same.</summary>
    async Task OnViewClicked()
    {
        if (m_isAnswering) return;
        m_isAnswering = true;
        await WaitForCards();
        if (!IsDestroyed && DeckController.IsInitialized && View.m_targetCanvasGroup.IsInteractable) Answer();
        await WaitForCards();
        m_isAnswering = false;
    }

    ValueTask WaitForCards() => DeckController.IsBusy ? Wait.Until(() => IsDestroyed || !DeckController.IsBusy) : default;

    void Answer()
    {
        if (!IsHintAvailable()) OnHintRefused();
        else if (Model.HintsCount < 1) m_adsModule.RewardedAdsModule.Watch(m_rewardedAdPlacement, OnVideoWatched).Forget();
        else UseHint();
    }

    void OnVideoWatched()
    {
        // It may have outlasted its level.
        if (LifeTimeDisposables.Count == 0)
        {
            m_hintsModel.SaveHintsModel(new(HintType, m_hintsModel.GetHintsCount(HintType) + 1));
            return;
        }
        Model.IncreaseHintsCount(1);
        View.PlayAddHintsAnimation();
    }

    void OnHintCountChanged(int count)
    {
        if (m_enableViewAutoUpdate) View.SetHintsCount(count);
        m_hintsModel.SaveHintsModel(Model);
    }

    void OnGameFailed() => View.SetInteractable(false);

    void OnGameEnd(string levelId) => View.SetInteractable(false);
}
