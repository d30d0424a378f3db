using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>The layers of screens, of popups over them, of what the player has to be told whatever is open, and of what covers everything.</summary>
    public const int ScreenOrder = 1, PopupOrder = 10, NoticeOrder = 20, WarningOrder = 50, CoverOrder = 100;

    const string DimName = "Background", PopupName = "popup_scale_root";
    const float LeaveTime = 0.16f;

    /// <summary>How popups arrive: the screen darkens, the card grows into its place.</summary>
    public static UIAnimation PopupAnimation { get; } = new CustomUIPanelCombinedAnimation(
        new UIAlphaImageAnimation(Fade(1), Fade(0, LeaveTime)) { TargetImageName = DimName },
        new UIAlphaCanvasGroupAnimation(Fade(1, 0.18f), Fade(0, 0.11f)) { TargetCanvasGroupName = PopupName },
        new UIScaleBounceAnimation(Grow(1.012f, 0.17f, TweenEase.OutCubic), Grow(1, 0.08f, TweenEase.InOutSine),
            Grow(0.9f, LeaveTime, TweenEase.InQuad)) { ScaleRootName = PopupName });

    /// <summary>A card over a darkened screen, as high as its parts need. The panel comes and goes like all popups; Enter presses its first button.</summary>
    public static Node Popup(AbstractUiPanel panel, params IEnumerable<Node> parts) => Popup(panel, parts, badge: null);

    /// <summary>A popup with a round picture on its upper edge.</summary>
    public static Node BadgePopup(AbstractUiPanel panel, Node badge, params IEnumerable<Node> parts) => Popup(panel, parts, badge);

    /// <summary>A round picture for the upper edge of a popup.</summary>
    public static Node Badge(string icon, Color color) => new Node("Badge", rect: UiRect.Box(240, 240, anchor: Anchor.Top, pivot: Anchor.Center))
    {
        new Shape { Color = color, Corners = Corners.Round, BorderWidth = 18, BorderColor = CardColor },
        Icon(icon, UiRect.Box(130, 130), Color.White),
    }.ReadableOn(color);

    /// <summary>Leaves a place of the screen behind a popup as bright as it was. It has no size until somebody gives it one.</summary>
    public static UiRect LitPlace(Node popup)
    {
        var place = new Node("LitPlace", rect: UiRect.Box(0, 0)) { new Shape { Corners = 40, RaycastTarget = false }, new Hole() };
        popup.FindName(DimName)!.Add(new HoleMask());
        popup.FindName(DimName)!.Add(place);
        return place.Rect!;
    }

    /// <summary>For a popup over a screen that something else keeps dark.</summary>
    public static Node Undimmed(this Node popup)
    {
        popup.FindName(DimName)!.ActiveSelf = false;
        return popup;
    }

    /// <summary>A text that is told later, as high as it needs.</summary>
    public static Node Message(out Glyphora label, string text = "", float size = 44)
    {
        var node = Text(text, size, out label, color: SoftInk, rect: Wide(80));
        label.WordWrap = true;
        label.Padding = new(0, NoteSpace, 0, 0);
        node.Add(new SizeFitter { Height = SizeFit.Preferred });
        return node.WithEvenLines();
    }

    /// <summary>The quiet way out of a popup, which Escape takes too.</summary>
    public static Node CloseButton(out Button button, string text = "common.close")
    {
        var node = TextButton(text, out button);
        node.Add(new BackKey(button));
        return node;
    }

    /// <summary>Gives a panel its way to come and go, whatever kind of panel it is.</summary>
    public static Node Animate(this Node root, AbstractUiPanel panel, UIAnimation animation)
    {
        if (panel is UIPanelAnimated animated) animated.m_panelAnimation = animation;
        else if (panel is UIPanel parts) parts.m_animators.Add(new UIPanelTweenAnimator(root, animation));
        return root;
    }

    static Node Popup(AbstractUiPanel panel, IEnumerable<Node> parts, Node? badge)
    {
        var card = PopupCard(parts, badge);
        panel.m_layerOrder = PopupOrder;
        panel.m_defaultButton = card.FindBelow<Button>(inactive: true);
        var dim = Dim(out _);
        dim.Add(new BesidePopup(panel));
        return new Node(panel.GetType().Name, rect: UiRect.Fill())
        {
            panel,
            dim,
            new Node(PopupName, rect: UiRect.Fill()) { new CanvasGroup(), card },
        }.Animate(panel, PopupAnimation);
    }

    static Node PopupCard(IEnumerable<Node> parts, Node? badge)
    {
        var card = Card(UiRect.Box(920, 400), parts);
        card.Add(new ColumnLayout { Padding = new(70, 70, 70, badge is null ? 70 : 150), Spacing = 30, ControlsWidth = true, ExpandsWidth = true });
        card.Add(new SizeFitter { Height = SizeFit.Preferred });
        if (badge is null) return card;
        badge.Add(new LayoutElement { IgnoresLayout = true });
        card.Add(badge);
        return card;
    }

    static TweenScaleParameters Grow(float scale, float time, TweenEase ease) => new TweenScaleParameters { Scale = new(scale) }.Lasting(time, ease);
}
