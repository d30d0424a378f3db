/*
 * Builds the node tree of the debug console and fills the wired fields of its components on the
 * way. Build makes the root with the open button, the window and the error badge; Cheats and
 * Console make the contents of the two tabs beneath the shared tab bar. Components are created
 * inside the initializers and stored in the same expression, so taking a node out also leaves its
 * field unset. The components subscribe to the buttons themselves and rely on the fields being set
 * by then.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using static Zarnock.Game.DebugTools.DebugKit;

namespace Zarnock.Game.DebugTools;

sealed class PellorDebugRuntimeTemplate : Template<PellorDebugRuntime>
{
    /// <summary>Above everything, the loading screen too.</summary>
    const int SortingOrder = 2000;
    /// <summary>
    /// Step is a bar with a gap above and below: 76 + 2 · 10 = 96.
    /// </summary>
    const float Margin = 24, Step = Line + 2 * Gap;

    protected override Node Build(PellorDebugRuntime runtime) => new("DebugConsole")
    {
        runtime, new Canvas { SortingOrder = SortingOrder }, new CanvasRaycaster(),
        new Node("OpenButton", rect: UiRect.Box(84, 84, anchor: Anchor.BottomLeft))
        {
            new TouchArea(), (runtime.m_openButton = new()),
            Kit.Box(UiRect.Box(60, 60), Kit.Ink.WithAlpha(0.7f), Corners.Round, Kit.Icon("bolt", UiRect.Box(36, 36), Color.White)),
        },
        (runtime.m_window = new("Window", active: false, rect: UiRect.Fill())
        {
            new Shape { Color = Kit.Paper },
            new Node("Tabs", rect: UiRect.Fill(Margin, Margin, Margin, Margin))
            {
                Bar(UiRect.Row(Line),
                    Key("Cheats", out runtime.m_tabCheatsButton, 220), Key("Console", out runtime.m_tabConsoleButton, 220),
                    Label(BuildVersionProvider.Describe(), out _, color: Kit.SoftInk, alignment: HorizontalAlignment.Right).Sized(),
                    IconKey("cross", out runtime.m_closeButton)),
                Kit.Box(runtime.m_tabMark = UiRect.Row(6, anchor: 0, left: 24, right: 24), Kit.Teal, Corners.Round),
                Cheats(runtime.m_cheats = new()),
                Console(runtime.m_console = new()),
            },
        }),
        new Node("error-notification", active: false, rect: UiRect.Box(220, 64, -20, -30, Anchor.TopRight))
        {
            (runtime.m_errorNotification = new() { BlocksRaycasts = false }),
            new Shape { Color = new(0.8f, 0.1f, 0.1f, 0.9f), Corners = 16 },
            Kit.Text("Error!", FontSize, FontWeight.Bold, Color.White),
        },
    };

    static Node Cheats(BasePellorDebugUI cheats)
    {
        // Anchored at the lower right, because DragManipulator reckons the card's position from
        // that corner of the parent.
        var favorites = cheats.m_favoritesGroup = new("Favourites", UiRect.Box(100, 100, anchor: Anchor.BottomRight), cheats.Fold) { IsOpen = true };
        favorites.Node.GetComponent<Shape>()!.Shadow = new(Kit.Ink.WithAlpha(0.3f), new(0, -6), 30);
        // Sits in the title bar but drags the whole card, since it is given the rect of the
        // group's node.
        favorites.Header.Node.Add(new Node("Grip", rect: UiRect.Box(Line, Line, anchor: Anchor.Right))
        {
            new TouchArea(), (cheats.m_favoritesGrip = new(favorites.Node.Rect!)), Kit.Icon("hand", UiRect.Box(40, 40), Kit.SoftInk),
        });
        var list = List(UiRect.Fill(top: Step), out _, out cheats.m_debugPanel);
        // The end of the list can be brought out from under the favourites.
        cheats.m_debugPanel.GetComponent<ColumnLayout>()!.Padding = new(Bottom: 500);
        // The favourites come after the list, so they lie over it. This node is their parent, and
        // so the area in which the grip keeps them.
        return new("Cheats", rect: UiRect.Fill(top: Step))
        {
            cheats,
            Bar(UiRect.Row(Line), Field("Filter", out cheats.m_filterField).Sized(), Key("Fold", out cheats.m_wrapButton, 130), Key("Unfold", out cheats.m_unwrapButton, 150),
                Key("A−", out cheats.m_scaleDecreaseButton, Line), Key("A+", out cheats.m_scaleIncreaseButton, Line)),
            list,
            favorites.Node,
        };
    }

    static Node Console(PellorDebugConsole console)
    {
        // The area is kept besides the list, because the console raises its lower edge when the
        // detail pane opens. Its top leaves room for two bars, 2 · 96 = 192.
        var list = List(console.m_listArea = UiRect.Fill(top: 2 * Step), out console.m_list, out var rows);
        // Its rows are placed one by one.
        rows.GetComponent<ColumnLayout>()!.Enabled = rows.GetComponent<SizeFitter>()!.Enabled = false;
        // The 130 is made up of the splitter's 44, the title bar's 76 and a gap of 10.
        var detail = List(UiRect.Fill(Margin, Margin, 0, 130), out console.m_detailScroll, out var text);
        text.Add(Kit.Message(out console.m_detailText));
        (console.m_detailText.Color, console.m_detailText.HorizontalAlignment) = (Kit.Ink, HorizontalAlignment.Left);
        // The calls of Toggle run while this tree is built, so m_toggles is full before Initialize
        // goes through it. The pane's height of 100 is provisional: PlaceDetail sets it when an
        // entry is shown.
        return new("Console", rect: UiRect.Fill(top: Step))
        {
            console,
            Bar(UiRect.Row(Line), Field("Filter", out console.m_filterField).Sized(), Key("Clear", out console.m_clearButton, 150),
                Key("A−", out console.m_smallerButton, Line), Key("A+", out console.m_largerButton, Line)),
            Bar(UiRect.Row(Line, -Step), Toggle(ConsoleKind.Error, "Errors"), Toggle(ConsoleKind.Warning, "Warnings"), Toggle(ConsoleKind.Log, "Logs"),
                Key("Top", out console.m_topButton, 100), Key("End", out console.m_bottomButton, 100)),
            list,
            new Node("Detail", active: false, rect: console.m_detailPanel = UiRect.Row(100, anchor: 0))
            {
                new Shape { Color = Kit.CardColor, Corners = 28, BorderWidth = 3, BorderColor = Kit.Line },
                new Node("Splitter", rect: UiRect.Row(44)) { new TouchArea(), (console.m_splitter = new()), Kit.Box(UiRect.Box(120, 10), Kit.Line, Corners.Round) },
                Bar(UiRect.Row(Line, -44, left: Margin, right: Margin), Label("", out console.m_detailTitle, FontWeight.Bold).Sized(),
                    Key("Copy", out console.m_copyButton, 150), IconKey("cross", out console.m_closeDetailButton)),
                detail,
            },
        };

        // Puts the name at the left and the count at the right of one key, and records the parts
        // the console needs to react to a press and to update the count.
        Node Toggle(ConsoleKind kind, string name)
        {
            var inside = UiRect.Fill(left: 18, right: 18);
            var (fade, key) = (new CanvasGroup(), Key(out var button,
                Label(name, out _, color: ColorOf(kind), rect: inside),
                Label("0", out var count, FontWeight.Bold, ColorOf(kind), UiRect.Fill(right: 18), HorizontalAlignment.Right)));
            // Added to the key itself, so that the whole face is dimmed while the kind is filtered
            // out.
            key.Add(fade);
            console.m_toggles.Add((kind, button, count, fade));
            // Without a width, so the three toggles share what is left: in a bar of 1000 that is
            // 1000 − 2 · 100 − 4 · 10 = 760, about 253 each.
            return key.Sized();
        }
    }
}
