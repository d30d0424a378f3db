using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A card: its letter, and what is seen of it.</summary>
public sealed class SolitaireCardController : IDisposable
{
    public SolitaireCardController(SolitaireCardModel model, SolitaireCardView view)
    {
        (Model, View) = (model, view);
        view.SetSymbolText(model.Symbol);
    }

    public SolitaireCardModel Model { get; }
    public SolitaireCardView View { get; }
    public string Symbol => Model.Symbol;

    /// <summary>In the world.</summary>
    public Vector3 Position => View.Node.Position;

    public void SetVisible(bool isVisible) => View.Node.ActiveSelf = isVisible;

    public void SetViewParent(Node root)
    {
        View.Node.SetParent(root, keepWorldPlacement: false);
        View.Rect.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Its letter is on the board, and the card goes.</summary>
    public void PlayApplyCardAnimation() => View.PlayApplyAnimation(Dispose);

    /// <summary>Flies from where it is to a place of the world, and is gone when it has arrived.</summary>
    public void FlyTo(Vector3 target, bool isFaceDown, Action onFinish)
    {
        var start = Position;
        View.Node.Position = target;
        SetVisible(true);
        if (isFaceDown) View.PlayMoveCardFromDeckToTargetAnimation(start, Arrive);
        else View.PlayMoveCardFromHandToTargetAnimation(start, Arrive);

        void Arrive()
        {
            Dispose();
            onFinish();
        }
    }

    public void Dispose() => View.Despawn();
}
