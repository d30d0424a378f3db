using System.Numerics;
using Halvane;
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

/// <summary>The cover of a category.</summary>
public sealed class AlbumEventCategoryWidget : AlbumPageItem
{
    public static readonly Vector2 Size = new(300, 440);

    [Wired] internal Glyphora m_categoryProgressText = null!;
    [Wired] internal Node m_doneMark = null!;

    public Node Build(string categoryId, string name) => Build(categoryId, Size,
        new Shape { Color = Kit.CardColor, Shadow = new(Kit.Ink.WithAlpha(0.13f), new(0, -8), 28) },
        Kit.Text(name, 32, FontWeight.Bold, rect: UiRect.Row(88, 60, 0, left: 14, right: 14)),
        Kit.Text("", 32, out m_categoryProgressText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(44, 18, 0)),
        m_doneMark = Kit.Box(UiRect.Box(76, 76, 6, 6, Anchor.TopRight), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(48, 48), Color.White)));

    public void SetCategoryProgress(int current, int total)
    {
        m_categoryProgressText.SetText($"{current}/{total}");
        m_doneMark.ActiveSelf = current >= total;
    }
}
