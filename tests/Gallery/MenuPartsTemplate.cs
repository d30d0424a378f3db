/*
 * Puts the menu's offers, level numbers, locks and footer on one page and connects them to the
 * game's widgets. Build creates the widgets and the nodes they work on, and hands the same rects,
 * texts and layouts to both. When the page starts, MenuParts gives each number a level and a
 * difficulty. The rest waits for clicks, which hide offers or play the lock animations.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;
using Zarnock.Player;

namespace Zarnock.Gallery;

sealed class MenuParts : UiComponent
{
    /// <summary>
    /// Build must fill this before OnStart runs; the place in the array decides both the level
    /// number and the difficulty.
    /// </summary>
    internal LevelNumberWidget[] m_numbers = [];

    protected override void OnStart()
    {
        foreach (var (i, number) in m_numbers.Index())
        {
            var level = LevelScreen.Level("A saying", given: "");
            // The index is cast straight to the enum, so the widgets show levels 24, 25 and 26
            // with the difficulties of value 0, 1 and 2. It has to be set before UpdateDifficulty
            // is given the level.
            level.GetCurrentLevelVariant()!.Difficulty = (ELevelDifficulty)i;
            number.ShowWidget(24 + i);
            number.UpdateDifficulty(level);
        }
    }
}

/// <summary>What the menu has for events and offers. Press an offer to hide it, a lock to rattle it, the words below a lock to open it.</summary>
sealed class MenuPartsTemplate : Template<MenuParts>
{
    protected override Node Build(MenuParts page)
    {
        // Three, because Build places them at (i - 1) * 330, which gives -330, 0 and 330. At a
        // width of 300 that leaves gaps of 30, and the row is centred.
        page.m_numbers = [new(), new(), new()];
        return new("Menu parts", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = Kit.Paper },
            Kit.Landscape(),
            Offers(),
            page.m_numbers.Select((number, i) => Number(number, UiRect.Box(300, 150, (i - 1) * 330, -380))),
            Locker(),
            Unlocking(),
            Footer(),
        };
    }

    static Node Offers()
    {
        // Three offers of 176 with two gaps of 44 take 616 of the 900 that the Left node is high.
        var column = new VerticalManualLayoutGroup { Spacing = 44, CrossAlignment = CrossAxisAlignment.Center };
        // The controller is given the rect of its own node and the column that sits in the Left
        // node, so it works on the layout that is shown.
        var offers = new MenuOffersPanelController { m_rootTransform = UiRect.Row(900, -560), m_layoutGroups = [column], m_autoInitializationEnabled = true };
        return new("Offers", rect: offers.m_rootTransform)
        {
            offers,
            new Node("Left", rect: UiRect.Box(176, 900, 40, anchor: Anchor.Left))
            {
                column, Offer("gift", Kit.Plum, Kit.PlumEdge), Offer("trophy", Kit.Gold, Kit.GoldEdge), Offer("picture", Kit.Blue, Kit.BlueEdge),
            },
        };

        static Node Offer(string icon, Color color, Color edge)
        {
            var node = Kit.RaisedButton(UiRect.Box(176, 176), color, edge, out _, Kit.Icon(icon, UiRect.Box(96, 96), Color.White)).With(out MenuOfferItemWidget offer);
            // The offer listens to its own press, which is why each one hides alone.
            offer.AddListener(offer.HideWidget);
            return node;
        }
    }

    /// <summary>
    /// Fills both faces of a number: a plain text, and a root that holds a second text and the
    /// difficulty label. The inner nodes are made first, because the outer ones take them as
    /// children.
    /// </summary>
    static Node Number(LevelNumberWidget number, UiRect rect)
    {
        var label = number.m_difficultyLabelWidget = new()
        {
            m_difficultyVisualData = [new(ELevelDifficulty.Hard, 30, "difficulty.hard"), new(ELevelDifficulty.VeryHard, 30, "difficulty.very_hard")],
        };
        // The text's node serves as the label's root and becomes a child of the number's
        // difficulty root below, so it must exist by then.
        label.m_difficultyRoot = Kit.Text("", 30, out label.m_difficultyText, FontWeight.SemiBold, Kit.Coral, UiRect.Box(260, 42));
        // Here, as in the label, just Hard and VeryHard have an entry, so another difficulty has
        // no visual data to find.
        number.m_levelNumberDifficultyVisualDatas = [new(ELevelDifficulty.Hard, 44), new(ELevelDifficulty.VeryHard, 44)];
        number.m_difficultyRoot = new("Hard", rect: UiRect.Fill())
        {
            (number.m_horizontalOrVerticalLayoutGroup = new ColumnLayout()),
            Kit.Text("", 44, out number.m_hardLevelNumberText, FontWeight.Bold, rect: UiRect.Box(260, 56)),
            label.m_difficultyRoot,
        };
        // Takes the rect of the difficulty root and therefore has to follow its creation.
        number.m_layoutRebuilderWidget = new() { m_rebuildTransforms = [number.m_difficultyRoot.Rect!] };
        var easy = Kit.Text("", 50, out number.m_defaultLevelNumberText, FontWeight.Bold);
        return new("Number", rect: rect) { number, label, number.m_layoutRebuilderWidget, Kit.Card(UiRect.Fill(), easy, number.m_difficultyRoot) };
    }

    static Node Locker()
    {
        var locker = new LockerTemplate().Create();
        var node = new Node("Locker", rect: UiRect.Box(240, 140, -200, -600))
        {
            Kit.PlainButton(UiRect.Fill(), out var rattle, locker.Node),
            Kit.TextButton("Open", out var open, UiRect.Box(240, 84, 0, -124)),
        };
        // Handlers run in the order they were added: the reset comes first, so the rattle starts
        // from a closed lock even after Open was pressed.
        rattle.Clicked += locker.ResetWidget;
        rattle.Clicked += locker.PlayLockedAnimation;
        open.Clicked += locker.PlayUnlockAnimation;
        return node;
    }

    static Node Unlocking()
    {
        // Both rects have the same size and place, so the open lock appears where the shut one
        // was. Its node starts inactive, leaving the shut lock alone in view at first.
        var unlock = new UnlockAnimation { m_lockRoot = UiRect.Box(96, 96), m_unlockRoot = UiRect.Box(96, 96) };
        var node = new Node("Unlocking", rect: UiRect.Box(240, 140, 200, -600))
        {
            unlock,
            Kit.Icon("lock", unlock.m_lockRoot, Kit.Plum),
            new Node("Open", active: false, rect: unlock.m_unlockRoot) { (unlock.m_canvasGroup = new CanvasGroup()), Kit.Icon("lock-open", UiRect.Fill(), Kit.Plum) },
            Kit.TextButton("Open", out var open, UiRect.Box(240, 84, 0, -124)),
        };
        // A click handler can't wait for the animation, so its task is let go.
        open.Clicked += () => unlock.PlayUnlockAnimation(default).Forget();
        return node;
    }

    static Node Footer()
    {
        var row = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center, Spacing = 50 };
        Node[] buttons = [Tab("home", "Home"), Tab("calendar", "Calendar"), Tab("picture", "Collection", isLocked: true)];
        var footer = Kit.Card(UiRect.Row(330, -50, 0), buttons);
        row.Padding = new(Bottom: 70);
        footer.Add(row);
        // Collects the FooterButton of each tab, in the order of the array. Tab attaches one to
        // every node, which is what the null-forgiving operator relies on.
        footer.Add(new MenuFooterWidget { m_layoutGroup = row, m_buttons = [.. buttons.Select(button => button.GetComponent<FooterButton>()!)] });
        return footer;

        static Node Tab(string icon, string name, bool isLocked = false)
        {
            // Both icons lie on the same spot and are handed to the button as its unlocked and
            // locked roots, one for each state.
            Node open = Kit.Icon(icon, UiRect.Box(72, 72, 0, 30), Kit.Teal), shut = Kit.Icon("lock", UiRect.Box(72, 72, 0, 30), Kit.SoftInk);
            var node = new Node(name, rect: UiRect.Box(260, 170))
            {
                new TouchArea(), new Button(), open, shut, Kit.Text(name, 30, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(260, 44, 0, -46)),
            }.Lit(36).With(out FooterButton button);
            (button.m_root, button.m_unLockedRoot, button.m_lockedRoot, button.IsShut) = (node, [open], [shut], isLocked);
            return node;
        }
    }

    /// <summary>
    /// Answers the widget's question whether it is locked with a plain property, so Tab can fix the
    /// state without any game progress.
    /// </summary>
    sealed class FooterButton : FooterButtonWidget
    {
        public bool IsShut { get; set; }
        protected override bool IsLocked() => IsShut;
    }
}
