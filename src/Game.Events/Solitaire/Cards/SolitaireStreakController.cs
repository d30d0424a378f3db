/*
 * Turns three deck events into changes of the streak and its counter. A hand refilled after being
 * emptied raises the streak, a deck change that leaves fresh cards in the hand breaks it, and an
 * undo brings it back from the value the model kept. The deck must be initialised before these
 * events are handled, since its hand exists only from then on.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Counts the streak by what happens to the deck.</summary>
public sealed class SolitaireStreakController : Component
{
    [Wired] internal SolitaireStreakCounterView m_view = null!;

    [Inject] readonly SolitaireDeckController m_deckController = null!;

    readonly CompositeDisposable m_lifeTimeDisposables = [];

    public SolitaireStreakModel Model { get; private set; } = new(0, 0);

    SolitaireCardsHandModel Hand => m_deckController.HandController.Model;

    public void Initialize(SolitaireStreakModel model)
    {
        // Without this a second call would subscribe twice and count each emptied hand double.
        DeInitialize();
        Model = model;
        m_view.SetStreak(model.StreakCounter);
        m_lifeTimeDisposables.Add(m_deckController.EventHandAutoFilled.Subscribe(_ => OnHandAutoFilled()));
        m_lifeTimeDisposables.Add(m_deckController.EventDeckChanged.Subscribe(_ => OnDeckChanged()));
        m_lifeTimeDisposables.Add(m_deckController.EventDeckUndo.Subscribe(_ => OnDeckUndo()));
    }

    public void DeInitialize() => m_lifeTimeDisposables.Clear();

    void OnHandAutoFilled()
    {
        Model.IncreaseStreak();
        m_view.PlayIncreaseCounterAnimation(Model.StreakCounter);
    }

    void OnDeckChanged()
    {
        if (Hand is { IsCardsInHandFresh: false, FreshCounter: < 1 }) Model.StreakTempValue = 0;
        // A streak of 3 breaks to 0 with 3 kept; on the next change the zero check returns early,
        // so the kept 3 isn't overwritten by 0.
        if (!Hand.IsCardsInHandFresh || Model.StreakCounter == 0) return;
        Model.ResetStreak();
        m_view.PlayResetCounterAnimation(Model.StreakCounter);
    }

    void OnDeckUndo()
    {
        // The deck raises the undo before its change event, so the kept value is read here before
        // OnDeckChanged can clear it.
        if (Hand.FreshCounter > 0 || Model.StreakTempValue == 0) return;
        Model.ResetStreakToTempValue();
        m_view.PlaySetStreakAnimation(Model.StreakCounter);
    }
}
