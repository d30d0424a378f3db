/*
 * Spends a letter hint on a card level by having the deck bring a card to the tapped cell first,
 * and offers the hint count as a counter to the counters container. A tap ends the select mode and
 * starts BringCard with raycasts blocked. That waits for an idle deck, asks it to resolve the
 * letter, and goes on to the base click only if a card arrived. Initialize registers the counter;
 * DeInitialize, a completed level or destruction removes it.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The usual hint on the card table: the card of the chosen cell flies there before the letter is written.</summary>
public sealed class SolitaireSelectLetterHintBehaviour : SelectLetterHintBehaviour, ICounter
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] readonly SolitaireDeckController m_deckController = null!;
    [Inject] readonly ICountersContainer m_countersContainer = null!;
    [Inject] readonly IRaycastBlockerService m_raycastBlocker = null!;
    [Inject] readonly SignalBus m_signalBus = null!;

    public SolitaireSelectLetterHintBehaviour() => m_fadePanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<SolitaireSelectLetterHintPanel>();

    public string CounterId => "solitaire_select_letter";
    public int CounterPriority => 0;
    public Node CounterTransform => Node;

    public override void Initialize(HintController hintController)
    {
        base.Initialize(hintController);
        m_signalBus.Listen<LevelCompletedSignal>(m_subscriptions, UnregisterCounter);
        m_countersContainer.RegisterCounter(this);
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        UnregisterCounter();
    }

    public float GetCounterValue() => HintController.GetCurrentHintCount();

    /// <summary>
    /// The fraction is cut off, not rounded: 2.9 sets 2 hints.
    /// </summary>
    public void SetCounterValue(float value) => HintController.SetHintsCount((int)value);

    public void SetViewValue(float value) => UpdateHintCountView((int)value, fromInitialize: false);

    public void FreezeView(bool isFrozen) => HintController.FreezeView(isFrozen);

    protected override void OnClickCell(CellController cell)
    {
        DisableSelectWordMode(withSelectCell: false);
        m_raycastBlocker.BlockDuring(BringCard(cell)).Forget();
    }

    protected override void SolveSelect(CellController cell)
    {
        cell.SetResolveType(CellAnimationType.Hint, ignoreIndexAnimation: false, playVfx: true);
        base.SolveSelect(cell);
    }

    protected override void OnDestroyed()
    {
        UnregisterCounter();
        base.OnDestroyed();
    }

    async Task BringCard(CellController cell)
    {
        // The request has to wait until the deck is idle. Destruction ends the wait as well, so it
        // can't hang on a deck that stays busy.
        await Wait.Until(() => IsDestroyed || !m_deckController.IsBusy);
        var hasCard = false;
        // WaitFor gives false when the deck was destroyed, shut down or given another hand
        // meanwhile. The cell is then neither solved nor selected.
        if (!m_deckController.IsInitialized || !await m_deckController.WaitFor(Send)) return;
        if (hasCard)
        {
            base.OnClickCell(cell);
            return;
        }
        // No card came, so the base click is left out: the cell is just selected, and listeners
        // hear that the hint is over.
        FieldController.SelectCell(cell, withFireEvent: true, focusOnCell: true);
        m_signalBus.TryFire(new HintStatusChangedSignal(IsActive: false));

        // hasCard is set before done is called, because done is what lets WaitFor return and the
        // result be read.
        void Send(Action done) => m_deckController.TryResolveLetterByHint(cell, hasArrived =>
        {
            hasCard = hasArrived;
            done();
        });
    }

    /// <summary>
    /// Several of its callers can run for one level, so it has to bear repeated calls. Clear,
    /// unlike Dispose, leaves the collection usable for a later Initialize.
    /// </summary>
    void UnregisterCounter()
    {
        m_subscriptions.Clear();
        m_countersContainer.UnregisterCounter(this);
    }
}

public sealed class SolitaireSelectLetterHintPanel : HintFadePanel;

sealed class SolitaireSelectLetterHintPanelTemplate : HintFadePanelTemplate<SolitaireSelectLetterHintPanel>;
