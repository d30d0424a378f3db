using System.Numerics;
using R3;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Keeps what is seen of the deck in step with its cards. They are hidden while they lie in it: a few backs stand for them.</summary>
public sealed class SolitaireCardsStackController : IDisposable
{
    public SolitaireCardsStackController(SolitaireCardsStackModel model, SolitaireCardsStackView view)
    {
        (Model, View) = (model, view);
        foreach (var card in model.CardsStack) Stow(card);
        UpdateVisibleCardsInDeck(instant: true);
    }

    public SolitaireCardsStackModel Model { get; }
    public SolitaireCardsStackView View { get; }

    public Observable<Unit> EventStackClicked => View.EventStackClicked;

    public int GetCardsCount() => Model.CardsStack.Count;

    public void UpdateVisibleCardsInDeck(bool instant = false, Action? complete = null) =>
        View.PlayUpdateStackAnimation(Model.GetVisibleCardsCount(), instant, complete);

    /// <summary>The last of the cards ends on top.</summary>
    /// <param name="onFinish">Called when they have landed. A letter that was found meanwhile may have taken some of them away.</param>
    public void PutCardsInStack(IReadOnlyList<SolitaireCardController> cards, Node bufferRoot, Action onFinish)
    {
        foreach (var card in cards) Model.AddCardControllerToStack(card);
        foreach (var card in cards.Reverse())
        {
            var start = card.Position;
            card.SetViewParent(bufferRoot);
            card.View.Node.Position = View.ContentRoot.Position;
            card.View.PlayMoveFromHandToDeckAnimation(start);
        }
        Tween.After(SolitaireCardView.DealTime, () =>
        {
            foreach (var card in cards.Where(Model.CardsStack.Contains)) Stow(card);
            onFinish();
        }).SetId(this);
    }

    /// <summary>Takes away the card of a letter that was found without it.</summary>
    public void RemoveCardFromStack(string symbol)
    {
        if (Take(symbol) is not { } card) return;
        card.SetVisible(true);
        card.View.SetCardActiveSide(isFront: true);
        card.PlayApplyCardAnimation();
    }

    public bool TryMoveCardToTarget(string symbol, Vector3 targetPosition, Action onFinish)
    {
        var card = Take(symbol);
        card?.FlyTo(targetPosition, isFaceDown: true, onFinish);
        return card is not null;
    }

    public void Dispose()
    {
        Tweens.Kill(this);
        Tweens.Kill(View);
        foreach (var card in Model.CardsStack) card.Dispose();
    }

    SolitaireCardController? Take(string symbol)
    {
        if (Model.RemoveCardFromStack(symbol) is not { } card) return null;
        UpdateVisibleCardsInDeck();
        return card;
    }

    void Stow(SolitaireCardController card)
    {
        card.SetViewParent(View.ContentRoot);
        card.SetVisible(false);
    }
}
