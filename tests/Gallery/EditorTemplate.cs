/*
 * Builds a gallery page with four editable fields and the controls that act on the first of them.
 * Build makes the pieces before it returns the node tree, because several are used twice: the
 * formatting behaviour belongs to the letter's field and is also driven by the dropdown, while the
 * counter, hint, help and label texts are handed to decorators and placed on the page too. Field,
 * Tool and Visibility assemble the larger parts from Row, Text and Plate. Build also fills
 * m_letter, which OnStart needs to select the letter and set its caret.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

/// <summary>Opens with the caret in the letter.</summary>
sealed class EditorPage : UiComponent
{
    /// <summary>
    /// Filled by Build through Field's out argument, so it must be set before OnStart runs.
    /// </summary>
    [Wired] internal GlyphoraEditable m_letter = null!;

    protected override void OnStart()
    {
        EventSystem.Current?.Select(m_letter.Node);
        // The index is sought in the text with its tags, and falls between "la" and "te" of the
        // slanted "late". Keep that word and its tag when changing Letter, since IndexOf gives -1
        // for text that isn't there.
        m_letter.MoveCaretTo(m_letter.Text.IndexOf("te</i>", StringComparison.Ordinal));
    }
}

/// <summary>An editor of rich text with its toolbar and the markup that it makes, and the fields of a form.</summary>
sealed class EditorTemplate : Template<EditorPage>
{
    const string Letter = "Dear <b>Ferryman</b>,\nyour boat was <i>late</i> again, and so I saw the <color=#2E7D76>whole sunrise</color>. "
        + "<u>Please</u> don't mend it.";

    /// <summary>With the bold and the slanted letters of the font itself.</summary>
    static readonly GlyphoraFontStack s_letters = Letters();

    static readonly ListMenuTemplate s_menu = new() { Font = Kit.Font(FontWeight.Regular), Paper = Kit.CardColor, Ink = Kit.Ink };

    protected override Node Build(EditorPage page)
    {
        // This one instance is shared: the letter's editor gets it as a behaviour, and Visibility
        // changes its MarkupVisibility later. A second instance for the dropdown would leave the
        // letter untouched.
        var formatting = new TextFormattingBehavior { MarkupVisibility = MarkupVisibility.RevealActiveRange };
        formatting.MarkupChrome.Add(new() { Selector = new AnyMarkup(), Style = new ColorModifier(), Parameter = "#B98220" });
        var source = Text(Letter, 32, Kit.SoftInk);
        var letter = Field(290, 480, out page.m_letter, Letter, formatting, new TabKeyBehavior(), new LinkOnPasteBehavior(),
            new DefocusOnCancelBehavior());
        // Field hands back only the node and the editor, so the text is looked up below the node.
        // Just the letter gets these tag styles; the other fields go without.
        AddStyles(letter.FindBelow<Glyphora>(inactive: true)!);
        // Both texts start from Letter, and from then on each change in the editor is passed on,
        // so the two stay alike. The lower one gets no tag styles, which leaves the markup
        // readable.
        page.m_letter.ValueChanged += source.SetText;

        var (counter, help, hint, label) = (Note(HorizontalAlignment.Right), Note(), Text("(555) 010-0000", 46, Kit.IdleText), Text("Password", 46, Kit.SoftInk));
        // The resting place is where the field's own text begins: left 60 + 30 + 6 = 96 and top
        // 1714 + 24 + 4 = 1742, from the insets in Row and Field. The hint of the mask follows the
        // same sum, 1435 + 28 = 1463. Move these along when a field or its insets change.
        var (floated, resting) = (TopLeft(500, 70, 60, 1660), TopLeft(500, 70, 96, 1742));
        return new("Editor", rect: UiRect.Fill())
        {
            page,
            new EventSystemBootstrap(),
            Row(50, 110, Text("Type, undo and paste. Tags take effect as you close them; Ctrl+B, I and U style the selection.", 36, Kit.SoftInk)),
            Tool(0, "B", new BoldModifier()),
            Tool(1, "I", new ItalicModifier()),
            Tool(2, "U", new UnderlineModifier()),
            Visibility(formatting),
            letter,
            Row(790, 280, source),

            Row(1090, 50, Note(text: "A name: letters only, each word with a capital")),
            Field(1145, 120, out _, "The Lighthouse Keeper", new SingleLineBehavior(), new NameFilter(), new CaseTransformBehavior { Case = LetterCase.Title },
                new LengthLimitBehavior { Limit = 24 }, new CharacterCounterDecorator { Target = counter, OverflowColor = Kit.Coral },
                new SelectAllOnFocusBehavior(), new RestoreOnCancelBehavior()),
            Row(1275, 50, counter),

            Row(1380, 50, Note(text: "A mask: type the digits")),
            Field(1435, 120, out _, "", new SingleLineBehavior(), new InputMaskBehavior(), new PlaceholderDecorator { Target = hint }),
            new Node("Hint", rect: UiRect.Row(70, -1463, left: 96)) { hint },

            Field(1714, 120, out _, "tide", new PasswordBehavior(), new LongEnough(), new AutoValidateBehavior { Mode = AutoValidateMode.Always },
                new SupportingTextDecorator { Target = help, Helper = "That will do.", ErrorColor = Kit.Coral },
                new FloatingLabelDecorator { Label = label, FloatedTo = floated }),
            new Node("Label", rect: resting) { label },
            new Node("Floated", rect: floated),
            Row(1844, 50, help),
        };
    }

    static GlyphoraFontStack Letters()
    {
        var stack = new GlyphoraFontStack();
        stack.Families.Add(new("Open Sans", Kit.Font(FontWeight.Regular), [Kit.Font(FontWeight.Bold), Kit.Font(FontWeight.Italic)]));
        return stack;
    }

    /// <summary>
    /// Ties tag names to modifiers. The toolbar offers only the first three; the others come into
    /// the letter by way of its markup.
    /// </summary>
    static void AddStyles(Glyphora text)
    {
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        text.Styles.Add(Style.Tag(new UnderlineModifier(), "u"));
        text.Styles.Add(Style.Tag(new StrikethroughModifier(), "s"));
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.Styles.Add(Style.Tag(new LinkModifier(), "link"));
    }

    /// <summary>
    /// Anchor and pivot are both the upper left corner, and top is negated because y grows upwards.
    /// TopLeft(100, 100, 60, 170) thus starts 60 to the right of the parent's corner and 170 below
    /// it.
    /// </summary>
    static UiRect TopLeft(float width, float height, float left, float top) => UiRect.Box(width, height, left, -top, anchor: new(0, 1), pivot: new(0, 1));

    static Node Row(float top, float height, Component content) => new("Row", rect: UiRect.Row(height, -top, left: 60, right: 60)) { content };

    /// <summary>
    /// Texts made here let the pointer through to what lies beneath; Field turns that off for the
    /// text that is edited.
    /// </summary>
    static Glyphora Text(string content, float size, Color color) =>
        new() { Text = content, FontSize = size, Font = Kit.Font(FontWeight.Regular), Color = color, RaycastTarget = false };

    static Glyphora Note(HorizontalAlignment alignment = HorizontalAlignment.Left, string text = "")
    {
        var note = Text(text, 34, Kit.SoftInk);
        note.HorizontalAlignment = alignment;
        return note;
    }

    static Shape Plate() => new() { Color = Kit.CardColor, Corners = 28, BorderWidth = 3, BorderColor = Kit.Line };

    /// <summary>
    /// Nests a plate, a clipping view and the text, with the editor on the same node as the text it
    /// edits. The mask sits on the view, so long content is cut at the inset of 30 and 24, not at
    /// the plate's border. The behaviours replace whatever list a new editor has, in the order
    /// given.
    /// </summary>
    static Node Field(float top, float height, out GlyphoraEditable editor, string content, params InputBehavior[] behaviors)
    {
        var text = Text(content, 46, Kit.Ink);
        (text.RaycastTarget, text.FontStack) = (true, s_letters);
        editor = new();
        editor.Behaviors.ReplaceAll(behaviors);
        var field = Row(top, height, Plate());
        field.Add(new Node("View", rect: UiRect.Fill(30, 24, 30, 24))
        {
            new RectMask(),
            new Node("Text", rect: UiRect.Fill(6, 4, 6, 4)) { text, new GlyphoraSelectable { ContextMenuTemplate = s_menu }, editor },
        });
        return field;
    }

    /// <summary>
    /// Buttons are 100 wide and start every 116, so index 0, 1 and 2 begin at 60, 176 and 292 with
    /// gaps of 16. The mark is both the toggle's Mark and the content of the "On" node, which lies
    /// above the plate and below the letter.
    /// </summary>
    static Node Tool(int index, string letter, BaseModifier style)
    {
        var (plate, mark) = (Plate(), new Shape { Color = Kit.Sky, Corners = 28, RaycastTarget = false });
        return new(letter, rect: TopLeft(100, 100, 60 + index * 116, 170))
        {
            plate,
            new Toggle { TargetGraphic = plate, Mark = mark },
            new TextCommandButton { Command = new ToggleStyleCommand(null, new ReferencedStyle { Modifier = style }) },
            new Node("On", rect: UiRect.Fill()) { mark },
            Kit.Text(letter, 44, FontWeight.Bold, rect: UiRect.Fill()),
        };
    }

    static Node Visibility(TextFormattingBehavior formatting)
    {
        var caption = Kit.Text("", 38, out var text, rect: UiRect.Fill());
        var dropdown = new GlyphoraDropdown { Template = Template.Of<OptionList>(), BlockerTemplate = Template.Of<Blocker>(), CaptionText = text };
        // The position in this list is cast straight to MarkupVisibility below, so the captions
        // must keep the order of the enum's values.
        dropdown.AddOptions(["Hide the tags", "Tags at the caret", "Show all tags"]);
        // Set before the handler is attached, so that showing the present choice doesn't write it
        // back.
        dropdown.Value = (int)formatting.MarkupVisibility;
        dropdown.OnValueChanged += index => formatting.MarkupVisibility = (MarkupVisibility)index;
        return new("Visibility", rect: UiRect.Box(440, 100, -60, -170, anchor: new(1, 1), pivot: new(1, 1))) { Plate(), dropdown, caption };
    }

    /// <summary>
    /// Counts code points, so a character outside the basic plane counts once though it takes two
    /// chars. The field starts with "tide", 4 of the 8 needed, and is therefore invalid from the
    /// outset; exactly 8 pass.
    /// </summary>
    sealed class LongEnough : InputValidatorBase
    {
        public override ValidationState Validate(ITextDocument document) =>
            document.CodepointCount < 8 ? ValidationState.Invalid("Eight characters or more, please.") : ValidationState.Valid();
    }

    sealed class OptionList : Template<Canvas>
    {
        protected override Node Build(Canvas canvas)
        {
            canvas.SortingOrder = 100;
            var (row, mark) = (new Shape { Color = Kit.CardColor, Corners = 20 }, new Shape { Color = Kit.Sky, Corners = 20, RaycastTarget = false });
            var label = Kit.Text("", 38, out var text, rect: UiRect.Fill());
            // The list's top centre is pinned to the bottom centre of its parent, 8 lower, so it
            // hangs beneath.
            return new("List", rect: UiRect.Box(440, 600, 0, -8, anchor: new(0.5f, 0), pivot: new(0.5f, 1)))
            {
                canvas,
                new CanvasGroup(),
                new CanvasRaycaster(),
                Plate(),
                new Node("Content", rect: UiRect.Row(114))
                {
                    new Node("Item", rect: UiRect.Fill(12, 12, 12, 12))
                    {
                        row,
                        new Toggle { TargetGraphic = row, Mark = mark },
                        new GlyphoraDropdownItem { Text = text },
                        new Node("Chosen", rect: UiRect.Fill()) { mark },
                        label,
                    },
                },
            };
        }
    }

    sealed class Blocker : Template<Button>
    {
        protected override Node Build(Button button) =>
            new("Blocker", rect: UiRect.Fill()) { button, new Canvas(), new CanvasRaycaster(), new Shape { Color = default } };
    }
}
