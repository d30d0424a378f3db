/*
 * Draws the deck as a row of fake cards whose spread shows how many are left, and passes its click
 * on as EventStackClicked. PlayUpdateStackAnimation finishes the change before it, then moves the
 * fakes to their new places.
 */
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The deck, as thick as it still is.</summary>
public sealed class SolitaireCardsStackView : UiComponent
{
    const float MoveTime = 0.12f;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal UIButtonWidget m_buttonWidget = null!;
    [Wired] internal Node m_cardsContainer = null!, m_fakeCardsContainer = null!;

    /// <summary>The lowest first.</summary>
    [Wired] internal List<UiRect> m_fakeCards = null!;

    internal Vector2 m_firstCardPosition = new(40, 0), m_cardsOffset = new(-20, 0);

    public ReactiveCommand EventStackClicked { get; } = new();

    /// <summary>Holds the real cards.</summary>
    public Node ContentRoot => m_cardsContainer;

    public void SetInteractable(bool isInteractable) => m_canvasGroup.IsInteractable = m_canvasGroup.BlocksRaycasts = isInteractable;

    /// <param name="complete">Called by the next change at the latest.</param>
    public void PlayUpdateStackAnimation(int visibleCardsCount, bool instant, Action? complete = null)
    {
        Tweens.Kill(this, complete: true);
        m_fakeCardsContainer.ActiveSelf = visibleCardsCount > 0;
        var spreading = new Sequence(this);
        // Fakes past the count share the last used place: with the default offsets, 3 visible
        // cards put them at x = 40, 20, 0, 0. For a count of 0 they gather at 40 and the container
        // is hidden.
        foreach (var (i, card) in m_fakeCards.Index())
            spreading.Join(card.MoveTo(m_firstCardPosition + m_cardsOffset * Math.Min(i, Math.Max(visibleCardsCount - 1, 0)), MoveTime));
        if (complete is not null) spreading.OnComplete(complete);
        // An instant change takes the same path and is completed at once, so the callback still
        // comes.
        if (instant) spreading.Kill(complete: true);
    }

    protected override void OnAwake() => m_buttonWidget.AddListener(() => EventStackClicked.Execute(Unit.Default));

    protected override void OnDestroyed() => Tweens.Kill(this);
}
