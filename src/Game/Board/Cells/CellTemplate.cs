/*
 * Builds the node tree of a board cell and fills the wired fields of its controllers on the way.
 * Build creates the controllers, lays out the content from the lowest layer to the topmost, and
 * then hands the finished parts to the animation controller. The helpers make single layers and
 * write the parts they create straight into the controller they are given. Derived templates can
 * choose other cell and animation types and put nodes below the rest through Ground.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class CellTemplate : CellTemplate<CellController, CellAnimationController>;

/// <summary>A cell. Its parts take their places and sizes from the size of the board.</summary>
abstract class CellTemplate<TCell, TAnimation> : Template<TCell> where TCell : CellController, new() where TAnimation : CellAnimationController, new()
{
    /// <summary>
    /// The other radii follow from Corner: the tutorial bar, which lies outside the frames, takes
    /// 14 + 6 = 20, and the inset background of the hint choice 14 - 4 = 10. LineHeight stays as it
    /// is, since UpdateSize changes only the width of the line.
    /// </summary>
    protected const float Corner = 14, LineHeight = 5;

    /// <summary>Around the letter and its number: a frame ends between the rows, and touches neither.</summary>
    protected static UiRect FramePlace() => UiRect.Fill(left: 1, bottom: -9, right: 1, top: 4);

    protected override Node Build(TCell cell)
    {
        var animation = new TAnimation();
        cell.m_animationController = animation;
        // Kept in a local because its canvas group is set only when Selector runs inside the tree
        // below, and is read again after that.
        var main = cell.m_cellMainSelectorController = new CellSelectorController();
        var root = new Node("Content", rect: UiRect.Fill())
        {
            Ground(cell, animation),
            Frame("Highlight", out cell.m_selectedCellImage, new Shape { Color = Kit.Sky, Corners = Corner }),
            Selector("SameNumber", cell.m_cellSecondarySelectorController = new(), new Shape { Color = Kit.Sky, Corners = Corner }),
            Selector("Selected", main, new Shape { Color = Kit.Sky, Corners = Corner, BorderWidth = 4, BorderColor = Kit.Teal }),
            Frame("Wrong", out cell.m_wrongCellImage, new Shape { Color = Color.Hex("F9E1DC"), Corners = Corner }),
            HintChoice(cell.m_hintSelectorController = new()),
            new Node("Line", rect: UiRect.Box(44, LineHeight)) { (cell.m_line = new Shape { Corners = Corners.Round, RaycastTarget = false }) },
            Kit.Text("", 56, out cell.m_value, FontWeight.Bold, rect: UiRect.Box(120, 100)),
            Cipher(cell),
            new Node("TutorialBar", rect: UiRect.Fill(-4, -14, -4, -2))
            {
                (cell.m_tutorialBar = new Shape { Color = Color.Clear, Corners = Corner + 6, BorderWidth = 5, BorderColor = Kit.Gold, RaycastTarget = false }),
            },
            new Node("Items", rect: UiRect.Fill()),
            new Node("Lock", rect: UiRect.Fill()),
        };
        cell.m_tutorialBar.Enabled = false;
        cell.m_value.WordWrap = false;
        cell.m_animatedRoot = root.Rect!;
        cell.m_cellItemsContainer = root.FindPath("Items")!.Rect!;
        // The locker controller sits on the same node that it uses as the parent of a lock. That
        // node comes after Items, so a lock is drawn over them.
        root.FindPath("Lock")!.Add(cell.m_cellLockerController = new CellLockerController { m_lockerParent = root.FindPath("Lock")! });

        // These references are taken as they are now, so they must come after the tree, whose
        // initializers set the letter, the line, the number and the selector's group.
        animation.m_cellAnimatedRoot = cell.m_animatedRoot;
        animation.m_selectorCanvasGroup = main.m_canvasGroup;
        animation.m_characterSource = cell.m_value;
        // Only the first source: UpdateEncryptedSymbolData replaces it with the one that the
        // cipher controller names.
        animation.m_chiperSource = cell.m_cipherController.m_indexText;
        animation.m_lineSource = cell.m_line;

        // The cell sits on this outer node, so UpdateSize overwrites the 66 by 132 given here. Tap
        // is a sibling of the content, not a child, so animating the content root doesn't move the
        // area that takes the taps.
        var node = new Node("Cell", rect: UiRect.Box(66, 132))
        {
            cell,
            animation,
            (cell.m_canvasGroup = new CanvasGroup()),
            root,
            new Node("Tap", rect: UiRect.Fill())
            {
                new TouchArea(),
                (cell.m_button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            },
        };
        cell.m_visibleBounds = node.Rect!;
        // The letter's box is 120 wide and the number's 100, both wider than the node's 66, so the
        // node's own rectangle doesn't cover them.
        cell.m_fullVisibleBoundsElements = [cell.m_value.Rect, cell.m_cipherController.m_indexText.Rect];
        return node;
    }

    /// <summary>What lies below all else.</summary>
    protected virtual IEnumerable<Node> Ground(TCell cell, TAnimation animation) => [];

    static Node Cipher(CellController cell)
    {
        // Assigned before the text is made, because the out argument writes into it, and Build
        // reads the number's text from the cell later.
        var cipher = cell.m_cipherController = new CipherController();
        var text = Kit.Text("", 30, out cipher.m_indexText, FontWeight.SemiBold, rect: UiRect.Box(100, 50));
        cipher.m_indexText.WordWrap = false;
        return new Node("Cipher", rect: UiRect.Box(100, 50))
        {
            cipher,
            (cipher.m_canvasGroup = new CanvasGroup()),
            text,
            new Node("Icon", rect: UiRect.Box(44, 44)) { (cipher.m_cipherImage = new Image { RaycastTarget = false, PreservesAspect = true, Enabled = false }) },
        };
    }

    /// <summary>
    /// Starts in the state that SetSelected(false) leaves: transparent, not interactable and with
    /// the button's node inactive. The background covers the outline except for a rim of 4 on each
    /// side, which is what is seen as the border.
    /// </summary>
    static Node HintChoice(CellHintSelectorController choice) => new("HintChoice", rect: FramePlace())
    {
        choice,
        (choice.m_canvasGroup = new CanvasGroup { Alpha = 0, IsInteractable = false, BlocksRaycasts = false }),
        new Node("Outline", rect: UiRect.Fill()) { (choice.m_outlineImage = new Shape { Corners = Corner, RaycastTarget = false }) },
        new Node("Background", rect: UiRect.Fill(4, 4, 4, 4)) { (choice.m_backgroundImage = new Shape { Corners = Corner - 4, RaycastTarget = false }) },
        new Node("Choose", active: false, rect: UiRect.Fill())
        {
            new TouchArea(),
            (choice.m_hintButton = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
        },
    };

    /// <summary>
    /// The selector is added to the frame's own node, so its TargetTransform is the rectangle of
    /// the frame and its canvas group fades the whole of it.
    /// </summary>
    static Node Selector(string name, CellSelectorController selector, Shape shape)
    {
        var node = Frame(name, out selector.m_canvasGroup, shape);
        node.Add(selector);
        return node;
    }

    /// <summary>
    /// Frames take no raycasts, so they don't catch taps meant for the buttons. With the default
    /// alpha of 0 a frame stays unseen until its group is raised.
    /// </summary>
    protected static Node Frame(string name, out CanvasGroup group, Shape shape, float alpha = 0)
    {
        shape.RaycastTarget = false;
        return new Node(name, rect: FramePlace()) { (group = new CanvasGroup { Alpha = alpha }), shape };
    }
}
