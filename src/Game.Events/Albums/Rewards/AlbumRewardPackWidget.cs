/*
 * Builds the envelope out of a base and a separate flap, so that the flap can open by itself, and
 * plays its whole appearance as one sequence. Build has to come first, as it creates the images
 * and the group that the sequence moves.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Albums;

/// <summary>The envelope that the cards come in.</summary>
public sealed class AlbumRewardPackWidget : UiComponent
{
    [Wired] internal Image m_baseImage = null!, m_topImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_topOpenDelay = 0.42f, m_hidePackAfterDropDelay = 0.72f;

    public Node Build(UiRect rect) => new Node("Pack", rect: rect)
    {
        this,
        (m_canvasGroup = new CanvasGroup()),
        (m_baseImage = new Image { RaycastTarget = false }),
        new Node("Flap", rect: UiRect.Row(rect.SizeDelta.Y)) { (m_topImage = new Image { RaycastTarget = false }) },
    }.Shrunk();

    public Sequence PlayOpenAnimation(int packRarity)
    {
        (m_baseImage.Sprite, m_topImage.Sprite) = (AlbumPacks.GetPackIcon(packRarity, "-base"), AlbumPacks.GetPackIcon(packRarity, "-top"));
        // The flap starts at 0.42 s and is over at 0.77 s, its negative scale turning it upside
        // down. The 0.35 taken off the pause is the length of that turn, which leaves 0.37 s, so
        // the two must change together.
        return new Sequence().Append(Node.DOScale(Kit.PopIn()))
            .Insert(m_topOpenDelay, m_topImage.Node.ScaleYTo(-0.8f, 0.35f).SetEase(TweenEase.InOutSine))
            .AppendPause(m_hidePackAfterDropDelay - 0.35f)
            .Append(Rect.MoveYTo(Rect.AnchoredPosition.Y - 300, 0.3f).SetEase(TweenEase.InQuad)).Join(m_canvasGroup.FadeTo(0, 0.3f));
    }
}
