using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class TextDecorationsPage : UiComponent;

/// <summary>Lines in all styles, and highlights in all shapes.</summary>
sealed class TextDecorationsTemplate : Template<TextDecorationsPage>
{
    const string Markup = """
        <u>Solid,</u> <u=double>double,</u> <u=dot>dotted,</u> <u=dashed>dashed,</u> <u=#D8574A,wavy>and wavy.</u>
        <u=,,,,true>Skipping jiggly glyphs</u>, <s>struck</s>, <s=#D8574A,solid,0.1em>thickly.</s>
        <u=sunset,wavy,6px,-0.1>A painted wave</u> <shadow><u>with a shadow</u></shadow> <u><size=150%>large</size></u>

        <mark>A plain highlight</mark> and <round=#E3A93B80>one that is round only where it begins and where it ends</round>, <round=mist,glyph>glyph by glyph</round>.

        <round=mist,line,glyph>Lines that are painted glyph by glyph</round>, <i><round=#6E5A9E50>leaning</round></i>.

        Before <round=mist,block>a block that follows the steps of its lines from the first to the last one, round inside too,</round> after.

        And <round=mist,block,line>a block whose paint starts anew on each of its lines, however long</round> or <round=checks,block,glyph>in each glyph that it lies behind.</round>

        <round=#22304A,line,,,,,,,content,,,,above>Hidden</round> over the text; <round=#E3A93B,line,,,,,,,,,,,above,,multiply>multiplied</round> with it.
        """;

    protected override Node Build(TextDecorationsPage page) => new("TextDecorations", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        new Node("Text", rect: UiRect.Fill(40, 40, 40, 40)) { Text() },
    };

    static Glyphora Text()
    {
        var text = new Glyphora { Text = Markup, FontSize = 54, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink };
        text.Styles.Add(Style.Tag(new ShadowModifier(), "shadow"));
        text.Styles.Add(Style.Tag(new UnderlineModifier { Provider = Swatches.Provider() }, "u"));
        text.Styles.Add(Style.Tag(new StrikethroughModifier(), "s"));
        text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        text.Styles.Add(Style.Tag(new HighlightModifier(), "mark"));
        text.Styles.Add(Style.Tag(new HighlightModifier { Provider = Swatches.Provider(), CornerRadius = UnitValue.Em(0.3f) }, "round"));
        return text;
    }
}
