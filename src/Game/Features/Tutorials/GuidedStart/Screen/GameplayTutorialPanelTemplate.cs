/*
 * Builds the node tree of the tutorial panel and wires the fields of the panel, its installer and
 * their controllers along the way. Build makes the controllers first, then hands each to the
 * helper that makes its nodes. Much of it starts hidden, transparent or inactive, and the panel
 * brings it up when the level asks for it. The board's place has two sizes, one for when the
 * keyboard is shown and one for when it isn't.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

sealed class GameplayTutorialPanelTemplate : Template<GameplayTutorialPanel>
{
    /// <summary>How far the board's own place is moved down: to below the Librarian, and to the middle of the screen while nothing stands under it.</summary>
    const float Lifted = 480, Resting = 640;
    const float Ground = 560;

    static readonly Color s_shade = Kit.Teal.WithAlpha(0.13f);

    protected override Node Build(GameplayTutorialPanel panel)
    {
        panel.m_panelAnimation = new UIAnimationAlpha(Kit.ArriveTime);
        panel.m_layerOrder = Kit.ScreenOrder;
        // The controllers must exist before the tree, because the helpers below fill their fields
        // and the installer later binds these same instances.
        var installer = new GameplayTutorialPanelInstaller { m_fieldController = new(), m_keyboardController = new(), m_fieldCounterController = new() };
        // The order of the children is the order of drawing: the hand comes last so that it lies
        // over the keys and buttons it points at.
        return new("GameplayTutorialPanel", rect: UiRect.Fill())
        {
            new ObjectContext(),
            installer,
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Skyline(Ground, s_shade),
            Board(installer.m_fieldController, ChooseCell(out panel.m_fieldTutorialCanvasGroup)),
            TutorialPopupTemplate.Speech(UiRect.Box(1000, 200, 0, -230, Anchor.Top), "", out panel.m_messageText),
            Counter(installer.m_fieldCounterController),
            Info(panel.m_infoWidget = new()),
            CompleteButton(panel),
            KeyboardControllerTemplate.Of(installer.m_keyboardController),
            Skip(out installer.m_fieldController.m_skipAnimationButton),
            new Node("Confetti", rect: UiRect.Box(0, 0, 0, 60)) { Confetti(panel, Kit.Gold), Confetti(panel, Kit.Teal), Confetti(panel, Kit.Coral) },
            (panel.m_handController = Template.Of<TutorialHandTemplate>().Create()).Node,
        };
    }

    static Node Board(GameplayTutorialFieldController field, Node hint)
    {
        // Has to come first, since the lines below work on the scroll parts of the built field.
        var board = FieldTemplate.Of(field);
        // These sayings are short, and always seen whole.
        field.m_scrollRect.VerticalBar = null;
        // Below the board's edge, it lies on no row, however many there are.
        field.m_scrollRoot.Node.Add(hint);
        field.m_showViewportParameters = new TweenSizeDeltaParameters { TargetSize = new(0, -Lifted) }.Lasting(0.35f, TweenEase.OutCubic);
        field.m_hideViewportParameters = new TweenSizeDeltaParameters { TargetSize = new(0, -Resting) }.Lasting(0.6f, TweenEase.InOutQuad);
        // Stretched over its parent with the pivot at the bottom, so a negative height delta
        // lowers only the upper edge. In a parent 2000 high the place is 1360 high at rest and
        // 1520 when lifted. It starts with the size at which the hide animation ends.
        field.m_viewportRoot = new() { AnchorMin = default, AnchorMax = Anchor.TopRight, Pivot = Anchor.Bottom, SizeDelta = new(0, -Resting) };
        // Moved down, the board is as high as before.
        return new("Board", rect: field.m_viewportRoot) { new Node("Room", rect: UiRect.Row(UiScreen.ReferenceSize.Y - Lifted)) { board } };
    }

    /// <summary>
    /// Neither the group nor the shape takes clicks, so the note can't get in the way of the cells.
    /// It stays transparent until ShowFieldTutorial fades it in.
    /// </summary>
    static Node ChooseCell(out CanvasGroup group) => new("Choose a cell", rect: UiRect.Box(1000, 120, 0, -70, Anchor.Bottom, Anchor.Center))
    {
        (group = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
        new Shape { Color = Kit.Ink, Corners = Corners.Round, RaycastTarget = false },
        Kit.ButtonText("guide.choose_cell", size: 40),
    };

    static Node Counter(GameplayTutorialFieldCounterController counter)
    {
        var root = FieldCounterControllerTemplate.Of(counter);
        // Starts where the hide animation ends, so that the counter can move in from there.
        counter.m_moveRoot.AnchoredPosition = counter.m_hideParameters.TargetPosition;
        counter.m_tutorialSource = new TutorialPointerTemplate(UiRect.Box(230, 112, -40, -56, Anchor.TopRight), isLeft: true).Create();
        counter.m_moveRoot.Node.Add(counter.m_tutorialSource.Node);
        // As the first child, the pointer is drawn behind the counter.
        counter.m_tutorialSource.Node.SiblingIndex = 0;
        return root;
    }

    /// <summary>
    /// Inactive until the widget is initialized. The pointer stands before the button, and so is
    /// drawn under it.
    /// </summary>
    static Node Info(GameplayTutorialInfoWidget widget) => new("Info", active: false, rect: UiRect.Box(112, 112, 40, 600, Anchor.BottomLeft))
    {
        widget,
        (widget.m_buttonCanvasGroup = new CanvasGroup()),
        (widget.m_pointer = new TutorialPointerTemplate(UiRect.Fill(), isLeft: false).Create()).Node,
        Kit.IconButton("question", UiRect.Fill(), out _).With(out widget.m_infoButton),
    };

    static Node CompleteButton(GameplayTutorialPanel panel)
    {
        // The text is only a first one: ShowCompleteLevelButton sets the level's own before it
        // activates the button.
        var button = Kit.MainButton("guide.begin", out _, UiRect.Box(780, 180, 0, 320, Anchor.Bottom, Anchor.Center)).With(out panel.m_completeLevelButton);
        // A node without size that only marks where the hand points, 290 to the right and 30 down
        // from its anchor.
        button.Add(new Node("Hand", rect: panel.m_completeLevelButtonTutorialPoint = UiRect.Box(0, 0, 290, -30)));
        button.ActiveSelf = false;
        return button;
    }

    /// <summary>A tap anywhere has the board appear at once.</summary>
    static Node Skip(out UIButtonWidget button) => new Node("Skip", active: false, rect: UiRect.Fill())
    {
        new TouchArea(),
        new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) },
    }.With(out button);

    static Node Confetti(GameplayTutorialPanel panel, Color color)
    {
        var effect = new ParticleSystem(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), Bursts = [new(0, 16)], Duration = 0.2f, Life = (0.9f, 1.5f), Speed = (420, 900), Drag = 0.9f, Size = (26, 52),
            Spin = (-180, 180), StartColor = color, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false);
        // The effect doesn't play by itself; this list is how OnLevelEnd reaches it. Build calls
        // this helper three times, so the panel has one effect for each color.
        panel.m_completeLevelFxes.Add(effect);
        return new("Sparks") { effect };
    }
}
