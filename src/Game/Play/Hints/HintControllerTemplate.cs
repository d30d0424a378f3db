/*
 * Builds the node tree of the hint button and fills the wired fields of the controller, its
 * behaviours, their counters and the finger on the way. Build lays three behaviours over each
 * other in one button box, all inactive at first, with a shared counter place and the finger after
 * them. Behaviour makes the parts they have in common; Accented and Booster add to its result.
 * Many fields are assigned inside the initializers, so the order of the nodes is also the order in
 * which those fields become usable.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play.Hints;

/// <summary>The round button above the keyboard. It covers the whole screen, on which it marks the limits of the board.</summary>
sealed class HintControllerTemplate : Template<HintController>
{
    const float Size = 148, Right = 42, Bottom = 590, Edge = 10, TopLimit = 200, BottomLimit = 570, BadgeSize = 58;

    /// <summary>Makes the usual kind of hint.</summary>
    public Func<SelectLetterHintBehaviour> LetterHint { get; init; } = static () => new();

    protected override Node Build(HintController controller)
    {
        // Made ahead of the tree, since Finger below fills its fields and places it under the
        // button.
        controller.m_fingerWidget = new();
        // Kept in a local because it is used three times: as the controller's field, as a
        // component of the root, and as the source of the behaviours' nodes.
        var behaviours = new HintBehaviourFactory
        {
            m_behaviours =
            [
                Accented(Behaviour(LetterHint(), "bulb", Kit.Teal, Kit.TealEdge)),
                Booster(new SameCiphersHintBehaviour(), "spark", Kit.Plum, Kit.PlumEdge),
                Booster(new TripleHintBehaviour(), "bolt", Kit.Blue, Kit.BlueEdge),
            ],
        };
        controller.m_hintBehaviourFactory = behaviours;
        return new("Hints", rect: UiRect.Fill())
        {
            controller,
            behaviours,
            new Node("Upper limit", rect: UiRect.Row(TopLimit)) { new HintRectElement(EHintRectElementType.FadeUpLimiter) },
            new Node("Lower limit", rect: UiRect.Row(BottomLimit, anchor: 0)) { new HintRectElement(EHintRectElementType.FadeDownLimiter) },
            new Node("Touchable", rect: UiRect.Fill())
            {
                (controller.m_targetCanvasGroup = new CanvasGroup()),
                new Node("MoveRoot", rect: controller.m_root = UiRect.Fill())
                {
                    new Node("Button", rect: controller.m_buttonRect = UiRect.Box(Size, Size, -Right, Bottom, Anchor.BottomRight))
                    {
                        // Each node was made by Behaviour and fills the button's box. They come
                        // before the counter place and the finger, so the hand is drawn over
                        // whichever is active.
                        behaviours.m_behaviours.Select(static behaviour => behaviour.Node),
                        // Each hint has its own, in the same place.
                        new Node("Counter", rect: controller.m_counterRoot = CounterPlace()),
                        Finger(controller.m_fingerWidget),
                    },
                },
            },
        };
    }

    /// <summary>
    /// The nodes in behind come first under Open and are thus drawn beneath the button's face.
    /// Inside Close, BackKey must follow Pressable, whose out parameter assigns the m_closeButton
    /// it reads.
    /// </summary>
    static T Behaviour<T>(T behaviour, string icon, Color color, Color edge, params IEnumerable<Node> behind) where T : BaseHintBehaviour
    {
        behaviour.m_closeButtonSprite = Resources.Load<Sprite>("dot");
        // The picture is needed twice, as the behaviour's icon graphic and as a child of Scaled,
        // so it is made before the tree.
        var picture = Kit.Icon(icon, UiRect.Box(72, 72), Color.White);
        behaviour.m_iconImage = picture.GetComponent<Graphic>()!;
        // Also kept in m_defaultBackgroundImage, which Accented casts back to Shape: another kind
        // of graphic here would make that cast throw.
        var ground = new Shape { Color = color, Corners = Corners.Round, EdgeColor = edge, EdgeHeight = Edge };
        behaviour.m_defaultBackgroundImage = ground;
        // The node needs no variable: it holds the behaviour as a component, and Build finds it
        // again through behaviour.Node. It starts inactive, and inside it Open is active and Close
        // is not, so a behaviour that is switched on shows its normal face first.
        _ = new Node($"{behaviour.HintType}", active: false, rect: behaviour.m_root = UiRect.Fill())
        {
            behaviour,
            // Only says where the lit part of the screen is.
            new Node("Lit", rect: behaviour.m_fadeReferenceRect = UiRect.Box(0, 0)),
            (behaviour.m_openRoot = new Node("Open", rect: UiRect.Fill())
            {
                behind,
                new Node("Ring", rect: UiRect.Fill())
                {
                    (behaviour.m_extraRwWaveImage = new Shape { Color = Kit.Gold, Corners = Corners.Round, RaycastTarget = false, Enabled = false }),
                },
                (behaviour.m_extraRwScaleRoot = new Node("Scaled", rect: UiRect.Fill())
                {
                    new Node("Ground", rect: UiRect.Fill()) { ground },
                    picture,
                    new Node("Extra", rect: UiRect.Fill())
                    {
                        (behaviour.m_extraRWBoosterBackground = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
                        new Shape { Color = Kit.Gold, Corners = Corners.Round, EdgeColor = Kit.GoldEdge, EdgeHeight = Edge },
                        Kit.Icon(icon, UiRect.Box(72, 72)),
                    },
                    Counter(behaviour.m_hintCounterWidget = new()),
                }),
                new Node("Burst") { (behaviour.m_addHintVfx = Burst()) },
                Pressable(out behaviour.m_openButton),
            }),
            (behaviour.m_closeRoot = new Node("Close", active: false, rect: behaviour.m_buttonFadeRectZone = UiRect.Fill())
            {
                new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Kit.CardColor, Corners = Corners.Round } },
                Kit.Icon("cross", UiRect.Box(64, 64), Kit.Ink),
                Pressable(out behaviour.m_closeButton),
                new BackKey(behaviour.m_closeButton.m_targetButton),
            }),
        };
        return behaviour;
    }

    /// <summary>In the colour of the level.</summary>
    static BaseHintBehaviour Accented(BaseHintBehaviour behaviour)
    {
        // Works only on what Behaviour has already built, as the ground comes from there.
        var ground = (Shape)behaviour.m_defaultBackgroundImage;
        // The fill and the edge are two colours of one shape, so the edge needs a binder of its
        // own. The colours given to Behaviour are only what the shape starts with.
        ground.Node.Colored("accent_color").Add(new PaletteBinder<ColorData>("accent_edge_color", edge => ground.EdgeColor = edge.Color));
        return behaviour;
    }

    static T Booster<T>(T behaviour, string icon, Color color, Color edge) where T : BoosterHintBehaviour
    {
        // Made before the call to Behaviour, which has to receive it as a node to put behind the
        // face. It blocks no raycasts, so a wave wider than the button takes no touches from what
        // is around it.
        var wave = new Node("Wave", active: false, rect: UiRect.Fill())
        {
            (behaviour.m_waveImage = new CanvasGroup { BlocksRaycasts = false }),
            new Shape { Color = color, Corners = Corners.Round },
        };
        Behaviour(behaviour, icon, color, edge, wave);
        // Can be set only after Behaviour, which creates this node. The booster's swelling and
        // that of the extra video thus scale the same node, and the picture, ground and counter
        // move together.
        behaviour.m_scaleRoot = behaviour.m_extraRwScaleRoot;
        return behaviour;
    }

    /// <summary>
    /// Has no picture of its own and no transition; the look comes from the nodes before it. It is
    /// added after them, so that it lies on top and takes the touch.
    /// </summary>
    static Node Pressable(out UIButtonWidget widget) => new Node("Press", rect: UiRect.Fill())
    {
        new TouchArea(),
        new Button { Transition = ControlTransition.None, Navigation = default },
    }.With(out widget);

    /// <summary>
    /// Gives a new rect at each call, because every counter and the shared place need one of their
    /// own. The centre lies 22 left of and 20 below the button's upper right corner, so the badge,
    /// 58 wide, sticks out by 29 − 22 = 7 at the side and 29 − 20 = 9 at the top.
    /// </summary>
    static UiRect CounterPlace() => UiRect.Box(BadgeSize, BadgeSize, -22, -20, Anchor.TopRight, Anchor.Center);

    static Node Counter(HintCounterWidget counter)
    {
        // A rect apart from the badge's, so that the gained number can rise and scale while the
        // video sign stays in place.
        counter.m_boosterAdsCounterTextRoot = UiRect.Box(120, 50);
        // The sign shown with the extra booster. Its disc is not kept, since it is only ever
        // scaled and hidden together with its node.
        var extra = counter.m_boosterAdsCounter = new("Video", rect: UiRect.Box(BadgeSize, BadgeSize))
        {
            Disc(Kit.GoldEdge, out _), Kit.Icon("notice", UiRect.Box(30, 30, 2)),
        };
        return new("Counter", rect: CounterPlace())
        {
            counter,
            Disc(Kit.Gold, out counter.m_counterBackgroundDefault),
            Disc(Kit.Gold, out counter.m_counterBackgroundAds),
            Kit.Text("", 34, out counter.m_defaultCounterText, FontWeight.Bold).OneLine(),
            (counter.m_adsCounter = new("Video", active: false, rect: UiRect.Fill()) { Kit.Icon("notice", UiRect.Box(30, 30, 2)) }),
            (counter.m_extraRWBoosterRoot = new("Extra", active: false, rect: UiRect.Fill())
            {
                extra,
                new Node("Gain", rect: counter.m_boosterAdsCounterTextRoot) { Kit.Text("", 44, out counter.m_boosterAdsCounterText, FontWeight.ExtraBold) },
            }),
        };
    }

    /// <summary>
    /// Full rounding makes a circle only because the badges are square. It is no raycast target, so
    /// a touch on the badge goes on to the button.
    /// </summary>
    static Node Disc(Color color, out Graphic graphic) => new("Disc", rect: UiRect.Fill())
    {
        (graphic = new Shape { Color = color, Corners = Corners.Round, RaycastTarget = false }),
    };

    static Node Finger(HintTutorialFingerWidget finger)
    {
        // The hand's node is placed in the tree below, so it has to be created first.
        finger.m_tutorialHandController = Template.Of<TutorialHandTemplate>().Create();
        // From the side: the picture of the button is seen, and the keyboard cuts nothing off.
        var root = new Node("Finger", rect: UiRect.Box(0, 0, -Size / 2 + 14))
        {
            finger,
            (finger.m_canvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false, IsInteractable = false }),
            (finger.m_fingerObject = new("Hand", active: false, rect: UiRect.Box(0, 0)) { finger.m_tutorialHandController.Node }),
        };
        // A quarter turn clockwise. It is set on the root, so the hand's own taps turn with it.
        // The root sits at −148 / 2 + 14 = −60 from the button's centre, which is 14 inside its
        // left edge.
        root.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);
        return root;
    }

    /// <summary>New hints have come.</summary>
    static ParticleSystem Burst() => new(new ParticleSettings
    {
        Sprite = Resources.Load<Sprite>("spark"), Bursts = [new(0, 14)], Duration = 0.2f, Life = (0.4f, 0.8f), Speed = (160, 380), Drag = 0.8f, Size = (16, 34),
        Spin = (-180, 180), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
    }, playsByItself: false);
}
