using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Albums;

/// <summary>What lies on a page of the album: a picture that comes later, on something that can be touched.</summary>
public abstract class AlbumPageItem : UiComponent
{
    [Wired] internal Button m_button = null!;
    [Wired] internal Shape m_iconSource = null!;
    [Wired] internal Node m_loadingRoot = null!;

    /// <summary>That of its card or category, which is also the name of its picture.</summary>
    public string ItemId { get; private set; } = "";

    /// <summary>All that is to be seen of it.</summary>
    protected Node Face => m_button.Node;

    public void SetIcon(Sprite sprite) => (m_iconSource.Sprite, m_iconSource.Node.ActiveSelf, m_loadingRoot.ActiveSelf) = (sprite, true, false);

    /// <summary>Lifts it over something else; it keeps its place on the screen.</summary>
    public void SetButtonParent(Node parent) => Face.SetParent(parent);

    public void ResetButtonParent()
    {
        if (IsDestroyed) return;
        Face.SetParent(Node, keepWorldPlacement: false);
        (Face.Rect!.AnchoredPosition, Face.LocalScale) = (Vector2.Zero, Vector3.One);
    }

    /// <summary>Grows a little, to the size that it has.</summary>
    public Tween PlayShowAnimation()
    {
        Face.LocalScale = new(0.8f);
        return Face.ScaleTo(1, Kit.ArriveTime).SetEase(TweenEase.OutBack);
    }

    protected Node Build(string itemId, Vector2 size, Shape ground, params IEnumerable<Node> parts)
    {
        const float Margin = 14, Corner = 24;
        ItemId = itemId;
        var picture = Kit.Box(UiRect.Box(size.X - 2 * Margin, size.X - 2 * Margin, 0, -Margin, Anchor.Top), Kit.Track, Corner,
            m_loadingRoot = Kit.Icon("picture", UiRect.Box(96, 96), Kit.IdleText),
            new Node("Picture", active: false, rect: UiRect.Fill()) { (m_iconSource = new Shape { Corners = Corner, RaycastTarget = false }) });
        ground.Corners = Corner + Margin;
        var face = new Node("Face", rect: UiRect.Box(size.X, size.Y)) { ground, (m_button = new Button { Transition = ControlTransition.None }), picture, parts };
        return new(itemId, rect: UiRect.Box(size.X, size.Y)) { this, face.Lit(ground.Corners) };
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
