using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui;

/// <summary>How heavy letters are, and what for.</summary>
public enum FontWeight
{
    /// <summary>Explanations.</summary>
    Regular,
    /// <summary>Quotes and numbers.</summary>
    SemiBold,
    /// <summary>Buttons and letters.</summary>
    Bold,
    /// <summary>Titles.</summary>
    ExtraBold,
    /// <summary>Leaning: who said something.</summary>
    Italic,
}

public static partial class Kit
{
    public static GlyphoraFont? Font(FontWeight weight) => Resources.Load<GlyphoraFont>($"OpenSans-{weight}");

    /// <summary>For long numbers in narrow places.</summary>
    public static GlyphoraFont? NarrowFont => Resources.Load<GlyphoraFont>("OpenSans_Condensed-SemiBold");

    /// <summary>
    /// A text in the middle of its rectangle, which is the whole parent when none is given. A term of the translations is shown, and kept, in
    /// the player's language; anything else as it stands.
    /// </summary>
    public static Node Text(string text, float size, FontWeight weight = FontWeight.Regular, Color? color = null, UiRect? rect = null,
        HorizontalAlignment alignment = HorizontalAlignment.Center) => Text(text, size, out _, weight, color, rect, alignment);

    public static Node Text(string text, float size, out Glyphora label, FontWeight weight = FontWeight.Regular, Color? color = null,
        UiRect? rect = null, HorizontalAlignment alignment = HorizontalAlignment.Center)
    {
        var translation = Terms.Find(text);
        var node = new Node("Text", rect: rect ?? UiRect.Fill())
        {
            (label = new Glyphora
            {
                Text = translation ?? text, FontSize = size, Font = Font(weight), Color = color ?? Ink, HorizontalAlignment = alignment,
                VerticalAlignment = VerticalAlignment.Middle, RaycastTarget = false,
            }),
        };
        if (translation is not null) node.Add(new TermText(label, text));
        return node;
    }

    /// <summary>Keeps a text on one line: in a language that needs more room, it becomes smaller.</summary>
    public static Node OneLine(this Node text)
    {
        var label = text.GetComponent<Glyphora>()!;
        (label.WordWrap, label.AutoSize, label.MinFontSize, label.MaxFontSize) = (false, true, SmallestText, label.FontSize);
        return text;
    }

    /// <summary>Breaks a text into lines of about the same length.</summary>
    public static Node WithEvenLines(this Node text)
    {
        text.Add(new EvenLines(text.GetComponent<Glyphora>()!));
        return text;
    }

    /// <summary>The heading of a screen or popup.</summary>
    public static Node Title(string text, UiRect? rect = null, float size = 64) => Text(text, size, FontWeight.ExtraBold, rect: rect ?? Wide(90)).OneLine();

    /// <summary>An explanation of up to so many lines.</summary>
    public static Node Note(string text, int lines = 1)
    {
        var node = Text(text, 40, out var label, color: SoftInk, rect: Wide(58 * lines + NoteSpace));
        label.Padding = new(0, NoteSpace, 0, 0);
        return node.WithEvenLines();
    }

    /// <summary>What a button says.</summary>
    public static Node ButtonText(string text, Color? color = null, float size = 48) => ButtonText(text, out _, color, size);

    public static Node ButtonText(string text, out Glyphora label, Color? color = null, float size = 48) =>
        Text(text, size, out label, FontWeight.Bold, color ?? Color.White, UiRect.Fill(left: 20, right: 20)).OneLine();

    /// <summary>A picture and what a button says, side by side in its middle.</summary>
    public static Node IconText(string icon, string text, float size = 56, Color? color = null)
    {
        var picture = Icon(icon, UiRect.Box(size, size), color ?? Color.White);
        picture.Add(new LayoutElement { MinWidth = size, PreferredWidth = size });
        return new("Label", rect: UiRect.Fill(left: 20, right: 20))
        {
            new RowLayout { Alignment = Anchor.Center, Spacing = size * 0.45f, ControlsWidth = true },
            picture,
            Text(text, size, FontWeight.Bold, color ?? Color.White, UiRect.Box(100, size * 1.4f)).OneLine(),
        };
    }

    public static Node MainButton(string text, out Button button, UiRect? rect = null) => MainButton(rect ?? Wide(170), out button, ButtonText(text, size: 56));

    public static Node SecondButton(string text, out Button button, UiRect? rect = null) => SecondButton(rect ?? Wide(170), out button, ButtonText(text, size: 56));

    public static Node PlainButton(string text, out Button button, UiRect? rect = null) => PlainButton(rect ?? Wide(150), out button, ButtonText(text, Teal));

    /// <summary>A way out that asks for no attention: nothing but its words.</summary>
    public static Node TextButton(string text, out Button button, UiRect? rect = null, Color? color = null)
    {
        var node = Text(text, 40, out var label, FontWeight.Bold, color ?? SoftInk, rect ?? Wide(84));
        label.RaycastTarget = true;
        node.Add(button = new Button { Transition = ControlTransition.None });
        return node.Lit(Corners.Round);
    }

    /// <summary>A setting that is on or off, with its name on the left.</summary>
    public static Node SwitchRow(string text, out Switch toggle) => new(text, rect: Wide(110))
    {
        Text(text, 44, FontWeight.SemiBold, alignment: HorizontalAlignment.Left),
        Switch(UiRect.Box(150, 84, anchor: Anchor.Right), out toggle),
    };

    /// <summary>Nothing that must be read is smaller.</summary>
    const float SmallestText = 26;

    /// <summary>Keeps explanations apart from the buttons below them.</summary>
    const float NoteSpace = 30;

    /// <summary>A line of a card, whose width the card decides.</summary>
    static UiRect Wide(float height) => UiRect.Box(100, height);

    /// <summary>One of the line pictures that came with the game, in any colour.</summary>
    public static Node Icon(string name, UiRect rect, Color? color = null) => new(name, rect: rect)
    {
        new Image(Resources.Load<Sprite>(name)) { Color = color ?? Ink, PreservesAspect = true, RaycastTarget = false },
    };
}
