/*
 * Builds a Keyboard from strings in which each character is a key. Key sizes are worked out from
 * the rows, so that the fullest row still fits the width and all rows share the fixed height.
 * Build lays the rows in a column and puts the two arrows around one of them. Key and Arrow make
 * the nodes and wire their controllers, while the list of buttons on the keyboard fills up as the
 * keys are made.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>Keys in rows, as large as the longest row allows, with the arrows beside the shortest one.</summary>
sealed class KeyboardTemplate(string[] rows) : Template<Keyboard>
{
    const float Height = 560, RowsHeight = 440, TopSpace = 32, Gap = 10, RowGap = 16, RowWidth = 1030;
    const float LargestKey = 94, ArrowWidth = 128, EdgeHeight = 6, Corner = 20;
    /// <summary>How far a held key swells, to the sides and upwards.</summary>
    const float HeldSides = 10, HeldTop = 28;

    static readonly Color s_heldEdge = Color.Hex("9DBDB6");

    /// <summary>
    /// Of several equally short rows the first gets the arrows. For QWERTY that is row 2, with
    /// seven letters.
    /// </summary>
    readonly int m_arrowRow = Array.IndexOf(rows, rows.MinBy(row => row.Length));

    /// <summary>
    /// Three rows leave 440 - 2 * 16 = 408, so each key is 136 high. There must be at least one
    /// row.
    /// </summary>
    float KeyHeight => (RowsHeight - RowGap * (rows.Length - 1)) / rows.Length;

    /// <summary>
    /// The tightest row decides for all keys. In QWERTY ten letters give (1030 - 90) / 10 = 94,
    /// nine give about 105.6, and seven beside the arrows give (1030 - 276 - 60) / 7, about 99.1,
    /// so keys are 94 wide. The appended LargestKey keeps short rows from growing wider keys than
    /// that.
    /// </summary>
    float KeyWidth => rows.Select((row, i) => (RowWidth - (i == m_arrowRow ? 2 * (ArrowWidth + Gap) : 0) - Gap * (row.Length - 1)) / row.Length)
        .Append(LargestKey).Min();

    protected override Node Build(Keyboard keyboard)
    {
        // The letters stand in the same order in which Key adds to m_buttons, so an index means
        // the same key in both.
        keyboard.m_symbols = string.Concat(rows);
        keyboard.m_offsetMax = new(0, Height);
        keyboard.m_buttons = [];
        var column = new VerticalManualLayoutGroup { Spacing = RowGap, Padding = new(Top: TopSpace), CrossAlignment = CrossAxisAlignment.Center };
        keyboard.m_manualLayoutGroup = [column];

        // Made once, outside the row lambda, since they belong to a single row and the keyboard
        // keeps a reference to each.
        var previous = Arrow("chevron-left", keyboard.m_previousCellButtonController = new());
        var next = Arrow("chevron-right", keyboard.m_nextCellButtonController = new());
        return new("Keyboard", rect: UiRect.Row(Height, anchor: 0))
        {
            keyboard,
            (keyboard.m_canvasGroup = new CanvasGroup()),
            column,
            rows.Select((row, i) =>
            {
                // Key adds to m_buttons as a side effect. ToArray runs it once for each letter,
                // however often the keys are read afterwards.
                var keys = row.Select(symbol => Key(symbol, keyboard.m_buttons)).ToArray();
                return new Node($"Row {i + 1}", rect: UiRect.Box(1080, KeyHeight))
                {
                    new HorizontalManualLayoutGroup { Spacing = Gap, Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center },
                    i == m_arrowRow ? [previous, .. keys, next] : keys,
                };
            }),
        };
    }

    Node Key(char symbol, List<KeyboardButtonController> buttons)
    {
        var key = new KeyboardButtonController();
        buttons.Add(key);
        var button = new Button { Transition = ControlTransition.None, Navigation = default };
        // Negative insets let this face reach 10 beyond the key at each side and 28 above it,
        // while its bottom edge stays in place. It starts inactive, and m_selectedActivity below
        // is what refers to it.
        var held = new Node("Held", active: false, rect: UiRect.Fill(-HeldSides, 0, -HeldSides, -HeldTop))
        {
            new Node("Ground", rect: UiRect.Fill(-4, -EdgeHeight - 4, -4, -4)) { (key.m_selectedBackgroundImage = new Shape { Corners = Corner + 8, RaycastTarget = false }) },
            new Node("Face", rect: UiRect.Fill()) { new Shape { Color = Kit.Sky, Corners = Corner + 4, EdgeColor = s_heldEdge, EdgeHeight = EdgeHeight, RaycastTarget = false } },
            Letter(symbol, 64, out key.m_selectedTextButton),
        };
        // Unlike the held face this one is active from the start but transparent, so it can be
        // faded in. Its canvas group lets touches through to the key beneath.
        var solved = new Node("Solved", rect: UiRect.Fill())
        {
            (key.m_solvedCanvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
            (key.m_solvedBackImage = new Shape { Corners = Corner, RaycastTarget = false }),
            Letter(symbol, 50, out key.m_solvedTextButton),
        };
        return new Node(symbol.ToString(), rect: UiRect.Box(KeyWidth, KeyHeight))
        {
            key,
            (key.m_canvasGroup = new CanvasGroup()),
            // The gaps belong to the keys: whoever aims between two hits the nearer one.
            new TouchArea { RaycastPadding = new(-Gap / 2, -RowGap / 2, -Gap / 2, -RowGap / 2) },
            button,
            (key.m_button = new UIButtonWidget { m_targetButton = button, m_needVibration = false }),
            new Node("Face", rect: UiRect.Fill()) { (key.m_backImage = new Shape { Corners = Corner, EdgeHeight = EdgeHeight, RaycastTarget = false }) },
            Letter(symbol, 50, out key.m_textButton),
            solved,
            held,
            (key.m_selectedActivity = new SceneObjectActivity { m_targetSource = held }),
        };
    }

    Node Arrow(string icon, StepButtonController arrow)
    {
        var picture = Kit.Icon(icon, UiRect.Box(44, 44));
        // The icon's Image must sit on the node itself, not on a child, because the result is
        // taken as not null.
        arrow.m_iconImage = picture.GetComponent<Image>()!;
        return new(icon, rect: UiRect.Box(ArrowWidth, KeyHeight))
        {
            arrow,
            (arrow.m_canvasGroup = new CanvasGroup()),
            (arrow.m_button = new Button { Transition = ControlTransition.None, Navigation = default }),
            (arrow.m_backImage = new Shape { Color = Kit.Idle, Corners = Corner }),
            picture,
        };
    }

    static Node Letter(char symbol, float size, out Glyphora label) => Kit.Text(symbol.ToString(), size, out label, FontWeight.SemiBold);
}
