/*
 * Shows one pooled card and plays its motions. The pool hands it out through OnSpawned, which
 * clears what the last use left; the caller puts the node at its goal and starts a motion, and
 * Despawn stops everything and gives it back. Journeys move m_animRoot, while selection and
 * blushes act on the front inside it, so the two layers add up. Tweens are filed under the part
 * they move or under the card, and by those keys a new motion or Stop finds the old one.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>
/// What is seen of a card. Its node is always put where the card belongs; on a journey it is the animated root that comes after it, from
/// where the card was.
/// </summary>
public sealed class SolitaireCardView : UiComponent
{
    public const string TrailEffectId = "card_trail";

    /// <summary>How large a card is on the deck, and when it reaches a cell.</summary>
    public const float DeckScale = 0.8f, CellScale = 0.42f;

    /// <summary>How long a card is on its way between deck and hand, and how long it reminds the player.</summary>
    public const float DealTime = 0.3f, ShakeTime = 4 * QuickTime;

    /// <summary>
    /// QuickTime also sets ShakeTime: 4 * 0.08 = 0.32, the length of the four turns in
    /// PlayShakeAnimation, so the two must change together.
    /// </summary>
    const float FlightTime = 0.45f, FlipTime = 0.1f, QuickTime = 0.08f, SelectHeight = 22;

    [Wired] internal UiRect m_animRoot = null!, m_frontRoot = null!, m_backRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Graphic m_outlineSource = null!, m_lineSource = null!;
    [Wired] internal Glyphora m_symbolSource = null!;
    [Wired] internal PellorPaletteBindersContainer m_paletteBinders = null!;
    internal float m_applyCardMoveHeight = 120;

    /// <summary>That of the level.</summary>
    internal Color m_lineColor = Kit.Teal;

    [Inject(Optional = true)] readonly IEffectsModule? m_effectsModule;

    SolitaireCardsViewPool? m_pool;
    EffectComponent? m_movementTrailFx;

    Node Face => m_frontRoot.Node;
    Node Letter => m_symbolSource.Node;

    public void SetSymbolText(string symbol) => m_symbolSource.SetText(symbol.ToUpperInvariant());

    public void SetCardActiveSide(bool isFront) => (Face.ActiveSelf, m_backRoot.Node.ActiveSelf) = (isFront, !isFront);

    public void SetSelectedState(bool isSelected)
    {
        // Without this, two quick changes would pull the front to 22 and to 0 at once.
        Tweens.Kill(m_frontRoot);
        m_frontRoot.MoveYTo(isSelected ? SelectHeight : 0, QuickTime);
    }

    /// <summary>
    /// The flip starts at 0.3 - 2 * 0.1 = 0.1, so the front has fully opened just as the card
    /// lands.
    /// </summary>
    public void PlayMoveFromDeckToHandAnimation(Vector3 start) => Journey(start, DeckScale, 1, DealTime, onFinish: null)
        .Insert(DealTime - 2 * FlipTime, Flip(toFront: true));

    /// <summary>
    /// The flip starts at once and is over at 0.2, so the card is face down 0.1 before it lands.
    /// </summary>
    public void PlayMoveFromHandToDeckAnimation(Vector3 start) => Journey(start, 1, DeckScale, DealTime, onFinish: null)
        .Insert(0, Flip(toFront: false));

    public void PlayMoveCardFromDeckToTargetAnimation(Vector3 start, Action onFinish) => Flight(start, DeckScale, onFinish).Insert(0, Flip(toFront: true));

    public void PlayMoveCardFromHandToTargetAnimation(Vector3 start, Action onFinish) => Flight(start, 1, onFinish);

    /// <summary>It rises and fades.</summary>
    public void PlayApplyAnimation(Action onFinish)
    {
        Tweens.Kill(m_frontRoot);
        // The rise counts from where the front stands: with a height of 120, a selected card goes
        // from 22 to 142. Alpha stays 0 until the next OnSpawned.
        new Sequence(this)
            .Append(m_frontRoot.MoveYTo(m_frontRoot.AnchoredPosition.Y + m_applyCardMoveHeight, Kit.ArriveTime).SetEase(TweenEase.OutCubic))
            .Join(m_canvasGroup.FadeTo(0, Kit.ArriveTime).SetEase(TweenEase.InQuad))
            .OnComplete(onFinish);
    }

    /// <summary>It hops towards the board, blushes and falls back, and its letter shakes its head.</summary>
    public void PlayWrongLetterAnimation()
    {
        // Ends a selection move too, since the hop uses the same root and comes down at 0, not at
        // the selected height.
        Tweens.Kill(m_frontRoot);
        StandUpright();
        new Sequence(Face).Append(Face.ScaleTo(new Vector3(0.94f, 1.08f, 1), 0.12f)).Append(Face.ScaleTo(new Vector3(1.05f, 0.95f, 1), 0.12f)).Append(Face.ScaleTo(1, 0.18f));
        var shake = new Sequence(Letter);
        foreach (var x in (ReadOnlySpan<float>)[-9, 9, -6, 0]) shake.Append(m_symbolSource.Rect.MoveXTo(x, QuickTime));
        new Sequence(m_frontRoot).Append(m_frontRoot.MoveYTo(3 * SelectHeight, 0.12f).SetEase(TweenEase.OutQuad))
            .Append(m_frontRoot.MoveYTo(0, 0.3f).SetEase(TweenEase.OutBounce));
        Blink(m_outlineSource, Kit.Coral, Kit.PaperEdge);
        Blink(m_lineSource, Kit.Coral, m_lineColor);
        Blink(m_symbolSource, Kit.Coral, Kit.Ink);
    }

    /// <summary>It reminds the player that its place on the board is known. The letter swings after its card.</summary>
    public void PlayShakeAnimation()
    {
        StandUpright();
        Blink(m_lineSource, Kit.Gold, m_lineColor);
        new Sequence(m_animRoot).Append(m_animRoot.MoveYTo(12, 2 * QuickTime).SetEase(TweenEase.OutQuad)).Append(m_animRoot.MoveYTo(0, 2 * QuickTime).SetEase(TweenEase.InQuad));
        new Sequence(Face).Append(Face.ScaleTo(1.05f, 2 * QuickTime)).Append(Face.ScaleTo(1, 2 * QuickTime));
        var (shake, letter) = (new Sequence(this), new Sequence(Letter).Append(Letter.ScaleTo(1.12f, 2 * QuickTime)).Append(Letter.ScaleTo(1, 2 * QuickTime)));
        // Turns are 0.08 apart in both sequences, so the letter leans against the card in step
        // with it: when the card goes to 7 degrees, the letter goes to -3.5.
        foreach (var (index, angle) in ((float[])[7, -7, 5, 0]).Index())
        {
            shake.Append(Face.LocalRotateTo(new(0, 0, angle), QuickTime));
            letter.Insert(index * QuickTime, Letter.LocalRotateTo(new(0, 0, -angle / 2), QuickTime));
        }
    }

    /// <summary>While a hint waits for a card, those that may be chosen stand out.</summary>
    public void PlayHandHintAnimation(bool isActive)
    {
        Tweens.Kill(m_lineSource);
        Face.ScaleTo(isActive ? 1.06f : 1, 2 * QuickTime).SetId(this);
        m_lineSource.ColorTo(isActive ? Kit.Gold : m_lineColor, 2 * QuickTime);
    }

    /// <summary>Nothing that it was doing is told to have ended.</summary>
    public void Despawn()
    {
        Stop();
        // The field is cleared before the pool is called, so a second Despawn finds null and does
        // not return the card twice.
        var pool = m_pool;
        m_pool = null;
        pool?.Despawn(this);
    }

    /// <summary>
    /// The binders go first because they can change m_lineColor, which the line is painted with
    /// below. The side is not chosen here; that is left to the caller, through SetCardActiveSide or
    /// a motion that flips.
    /// </summary>
    internal void OnSpawned(SolitaireCardsViewPool pool)
    {
        m_pool = pool;
        m_paletteBinders.Initialize();
        StandUpright();
        (m_canvasGroup.Alpha, m_outlineSource.Color, m_lineSource.Color, m_symbolSource.Color) = (1, Kit.PaperEdge, m_lineColor, Kit.Ink);
        // A finished flip leaves the hidden side with a width of 0, and a flight leaves m_animRoot
        // at 0.42; this brings both back to 1.
        foreach (var root in (ReadOnlySpan<UiRect>)[m_animRoot, m_frontRoot, m_backRoot])
            (root.AnchoredPosition, root.Node.LocalScale, root.Node.LocalRotation) = (Vector2.Zero, Vector3.One, Quaternion.Identity);
    }

    protected override void OnDestroyed() => Stop();

    /// <summary>
    /// Starts the picture at a world position and lets it glide to zero inside its own node, so the
    /// node must already stand at the goal. Callers add a flip or a swing to the sequence they get
    /// back.
    /// </summary>
    Sequence Journey(Vector3 start, float fromScale, float toScale, float time, Action? onFinish)
    {
        var root = m_animRoot.Node;
        Tweens.Kill(m_animRoot);
        (root.Position, root.LocalScale) = (start, new(fromScale));
        var journey = new Sequence(this)
            .Append(m_animRoot.MoveTo(Vector2.Zero, time).SetEase(TweenEase.OutCubic))
            .Join(root.ScaleTo(toScale, time).SetEase(TweenEase.InOutSine));
        return onFinish is null ? journey : journey.OnComplete(onFinish);
    }

    /// <summary>
    /// A journey that shrinks to the size of a cell, with a trail hung on the moving root if there
    /// is an effects module. The trail goes first among the children so that it lies behind the
    /// card.
    /// </summary>
    Sequence Flight(Vector3 start, float fromScale, Action onFinish)
    {
        var flight = Journey(start, fromScale, CellScale, FlightTime, onFinish);
        m_movementTrailFx = m_effectsModule?.ShowEffect(TrailEffectId, m_animRoot.Node);
        m_movementTrailFx?.Node.MoveFirst();
        return flight.Join(m_animRoot.Node.PunchRotation(new(0, 0, 12), FlightTime, vibrato: 2));
    }

    /// <summary>
    /// The leaving side narrows to 0 in 0.1, the sides swap while both are edge-on, and the coming
    /// side opens in another 0.1. The sequence has no key of its own because it is placed inside a
    /// journey and ends with it.
    /// </summary>
    Sequence Flip(bool toFront)
    {
        var (leaving, coming) = toFront ? (m_backRoot.Node, Face) : (Face, m_backRoot.Node);
        coming.LocalScale = new(0, 1, 1);
        return new Sequence()
            .Append(leaving.ScaleXTo(0, FlipTime).SetEase(TweenEase.InSine))
            .Append(() => SetCardActiveSide(toFront))
            .Append(coming.ScaleXTo(1, FlipTime).SetEase(TweenEase.OutBack));
    }

    /// <summary>Whatever it had begun to say in the hand.</summary>
    void StandUpright()
    {
        Tweens.Kill(Face);
        Tweens.Kill(Letter);
        m_symbolSource.Rect.AnchoredPosition = m_symbolSource.Rect.AnchoredPosition with { X = 0 };
        Face.LocalScale = Letter.LocalScale = Vector3.One;
        Face.LocalRotation = Letter.LocalRotation = Quaternion.Identity;
    }

    static void Blink(Graphic part, Color color, Color usual)
    {
        // An older blink may be cut short halfway; the colour still returns to the usual one,
        // since that is passed in and not read from the part.
        Tweens.Kill(part);
        new Sequence(part).Append(part.ColorTo(color, QuickTime)).AppendPause(0.25f).Append(part.ColorTo(usual, 0.2f));
    }

    /// <summary>The sparks of its trail stay behind, and die by themselves.</summary>
    void Stop()
    {
        // A key used by a motion above must stand here, or its tween would go on with a card that
        // lies in the pool.
        foreach (var moved in (ReadOnlySpan<object>)[this, m_animRoot, m_frontRoot, Face, Letter, m_outlineSource, m_lineSource, m_symbolSource]) Tweens.Kill(moved);
        if (Exists(m_movementTrailFx))
        {
            // The sparks loop, so emission is ended before the trail is moved out of the card's
            // moving root. The module cannot be null here, as the trail came from it.
            m_movementTrailFx.CompleteEmission();
            m_movementTrailFx.Node.SetParent(m_effectsModule!.UiEffectsRoot ?? m_effectsModule.EffectsRoot, keepWorldPlacement: true);
        }
        m_movementTrailFx = null;
    }
}

public sealed class SolitaireCardsViewPool : NodePool<SolitaireCardView>
{
    protected override void OnSpawned(SolitaireCardView item)
    {
        base.OnSpawned(item);
        item.OnSpawned(this);
    }
}
