/*
 * Shows one album card, collected or missing, and supplies the animations for unpacking,
 * collecting and choosing it with a wild card. Build comes first, as it creates the parts that all
 * else uses. The animation methods return their tweens for the caller to combine, while
 * SetSelectable runs its own endless one. The look follows from SetUnlockedState, which is called
 * on building and again in the middle of the wild card turn.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Albums;

/// <summary>A card with its stars. One that is missing is only a pale promise of itself.</summary>
public sealed class AlbumCardWidget : AlbumPageItem
{
    public static readonly Vector2 Size = new(280, 346);

    const float FlightTime = 0.4f, TurnTime = 0.16f;

    [Wired] internal Shape m_ground = null!;
    [Wired] internal Node m_stars = null!, m_duplicateRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ParticleSystem m_sparks = null!;
    internal float m_completeWildCardSelectionDelay = 0.38f;

    public int StarsCount { get; private set; }
    public bool IsCollected { get; private set; }
    public bool IsDuplicate { get; init; }
    public bool IsSpecial => StarsCount >= AlbumModuleConstants.SpecialCardStarsCount;

    public Node Build(AlbumCardInfo card, bool isCollected)
    {
        StarsCount = card.StarsCount;
        m_stars = new("Stars", rect: UiRect.Row(76, 4, 0))
        {
            new RowLayout { Alignment = Anchor.Center, Spacing = 4 },
            Enumerable.Range(0, StarsCount).Select(_ => Kit.Icon("star-full", UiRect.Box(44, 44))),
        };
        // Built shrunk and so out of sight, until PlaySetDuplicateAnimation pops it in.
        m_duplicateRoot = Kit.Box(UiRect.Box(230, 60, 0, 6, Anchor.Top, Anchor.Center), Kit.Plum, Corners.Round,
            Kit.Text("album.duplicate", 30, FontWeight.Bold, Color.White, UiRect.Fill(left: 16, right: 16)).OneLine()).Shrunk();
        // The inherited Build has to run before the lines below, which use the button and the
        // icon.
        var root = Build(card.Id, Size, m_ground = new(), m_stars, m_duplicateRoot, RewardTemplates.Sparks(out m_sparks, reach: 0.5f));
        root.Add(m_canvasGroup = new CanvasGroup());
        m_button.IsInteractable = false;
        SetUnlockedState(isCollected);
        return root;
    }

    /// <summary>
    /// The slot is a position within the parent. The card grows to 1.1 on its way and settles at 1
    /// after landing, 0.6 s in all.
    /// </summary>
    public Sequence PlayUnpackCardAnimation(Vector2 slot) => new Sequence()
        .Append(Rect.MoveTo(slot, FlightTime).SetEase(TweenEase.OutCubic))
        .Join(Node.ScaleTo(1.1f, FlightTime).SetEase(TweenEase.OutCubic))
        .Append(Node.ScaleTo(1, 0.2f).SetEase(TweenEase.OutBack));

    public Sequence PlaySpecialCardBounceAnimation() => new Sequence().Append(() => m_sparks.Play()).Append(Face.Swell(1.12f, 0.2f));

    public Tween PlaySetDuplicateAnimation() => m_duplicateRoot.DOScale(Kit.PopIn());

    /// <summary>
    /// Flies to the target's place in the scene, wherever that hangs in the tree. The fade waits
    /// 0.3 s and takes 0.1 s, so it ends together with the flight of 0.4 s and the card stays
    /// visible for most of the way.
    /// </summary>
    public Sequence PlayCollectCardAnimation(Node target) => new Sequence()
        .Append(Node.MoveTo(target.Position, FlightTime).SetEase(TweenEase.InOutSine))
        .Join(Node.ScaleTo(0.2f, FlightTime).SetEase(TweenEase.InQuad))
        .Join(m_canvasGroup.FadeTo(0, FlightTime / 4).SetDelay(FlightTime * 3 / 4));

    /// <summary>It breathes while a wild card may be spent on it.</summary>
    public void SetSelectable(bool isSelectable)
    {
        // The breathing loops without end, so it has to be killed here, by the id that it is given
        // below. A kill can leave the face at any size up to 1.04, hence the reset to 1.
        Tweens.Kill(this);
        (m_button.IsInteractable, Face.LocalScale) = (isSelectable, Vector3.One);
        if (isSelectable) Face.ScaleTo(1.04f, 0.7f).SetEase(TweenEase.InOutSine).SetLoops(-1, LoopKind.BackAndForth).SetId(this);
    }

    /// <summary>It turns over, and is there.</summary>
    public Sequence PlaySelectWildCardActiveAnimation()
    {
        // The look changes while the face has no width, so the swap itself is not seen.
        var turning = new Sequence(this).Append(Face.ScaleXTo(0, TurnTime).SetEase(TweenEase.InQuad))
            .Append(() => SetUnlockedState(true))
            .Append(Face.ScaleXTo(1, TurnTime).SetEase(TweenEase.OutBack));
        // An ordinary card takes 0.16 + 0.16 + 0.38 = 0.7 s; a special one bounces before the
        // closing pause.
        return (IsSpecial ? turning.Append(PlaySpecialCardBounceAnimation()) : turning).AppendPause(m_completeWildCardSelectionDelay);
    }

    /// <summary>
    /// Needs StarsCount to be set already, as IsSpecial decides on the gold border: 7 wide on a
    /// collected special card, 0 on all others.
    /// </summary>
    void SetUnlockedState(bool isCollected)
    {
        IsCollected = isCollected;
        (m_ground.Color, m_iconSource.Color) = isCollected ? (Kit.CardColor, Color.White) : (Kit.Track, Color.White.WithAlpha(0.16f));
        (m_ground.BorderColor, m_ground.BorderWidth) = (Kit.Gold, isCollected && IsSpecial ? 7 : 0);
        m_ground.Shadow = isCollected ? new(Kit.Ink.WithAlpha(0.13f), new(0, -8), 28) : default;
        foreach (var star in m_stars.Children) star.GetComponent<Image>()!.Color = isCollected ? Kit.Gold : Kit.IdleText;
    }
}
