using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>A chest that opens.</summary>
public sealed class ChestEventAnimationController : UiComponent
{
    const float LidHeight = 110;

    [Wired] internal UiRect m_lid = null!;
    [Wired] internal TweenAnchorJumpComponent m_lidJump = null!;
    [Wired] internal CanvasGroup m_group = null!;
    [Wired] internal Image m_boxImage = null!, m_lidImage = null!;

    /// <summary>Becomes the chest that was seen before as a small picture, such as "prize-gold".</summary>
    public void Wear(string prize) => (m_boxImage.Sprite, m_lidImage.Sprite) = (Resources.Load<Sprite>($"{prize}-box"), Resources.Load<Sprite>($"{prize}-lid"));

    /// <summary>The lid lifts a little now and then: there is something in it.</summary>
    public void PlayCompletedAnimation() => new Sequence(this).Append(m_lidJump.PlayIn()).AppendPause(1.2f).SetLoops(-1);

    public void PlayOpenAnimation(Action onEnded)
    {
        Tweens.Kill(this);
        new Sequence(this)
            .Append(m_lid.MoveYTo(m_lid.AnchoredPosition.Y + 110, 0.3f).SetEase(TweenEase.OutBack))
            .Append(m_group.FadeTo(0.3f, 0.25f))
            .Append(onEnded);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    internal Node Build(params IEnumerable<Node> contents) =>
        EventKit.Stage(UiRect.Box(100, 620), [BuildChest(), .. contents]).Colored("chest_ground_color");

    /// <summary>Without the ground on which it stands.</summary>
    internal Node BuildChest() => new("Chest", rect: UiRect.Fill())
    {
        this,
        (m_group = new CanvasGroup()),
        Part("sea-chest", UiRect.Box(480, 260, 0, -90), out m_boxImage),
        Part("sea-chest-lid", m_lid = UiRect.Box(480, 220, 0, LidHeight), out m_lidImage),
        (m_lidJump = new()
        {
            m_moveRoot = m_lid, m_showParameters = Kit.Slide(0, LidHeight + 22, TweenEase.OutQuad, 0.18f), m_downParameters = Kit.Slide(0, LidHeight, TweenEase.OutBounce, 0.3f),
        }),
    };

    /// <summary>A style may bring its own, under the same name, and say how that fills its place.</summary>
    static Node Part(string name, UiRect rect, out Image picture)
    {
        var part = Kit.Icon(name, rect, Color.White);
        var image = picture = part.GetComponent<Image>()!;
        part.Add(new PaletteBinder<SpriteData>(name, data => image.Sprite = data.Sprite ?? image.Sprite));
        part.Add(new ImageTypeBinder(name, image));
        return part;
    }
}
