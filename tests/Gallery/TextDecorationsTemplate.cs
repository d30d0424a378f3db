/*
 * Shows underlines, strikethroughs, highlights, sprites and inline nodes in a single text. Markup
 * holds the samples, and Text registers a modifier for each tag used there. Names inside the tags
 * are looked up in providers: paints come from Swatches, gem from Sprites and chip from Objects. A
 * name must therefore be the same in the markup and in its provider.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class TextDecorationsPage : UiComponent;

/// <summary>Lines in all styles, and highlights in all shapes.</summary>
sealed class TextDecorationsTemplate : Template<TextDecorationsPage>
{
    /// <summary>
    /// Values in a tag go by position, and an empty place leaves that setting alone: in u=,,,,true
    /// only the fifth is given. Adding or dropping a comma moves all the values after it.
    /// </summary>
    const string Markup = """
        <u>Solid,</u> <u=double>double,</u> <u=dot>dotted,</u> <u=dashed>dashed,</u> <u=#D8574A,wavy>and wavy.</u>
        <u=,,,,true>Skipping jiggly glyphs</u>, <s>struck</s>, <s=#D8574A,solid,0.1em>thickly.</s>
        <u=sunset,wavy,6px,-0.1>A painted wave</u> <shadow><u>with a shadow</u></shadow> <u><size=150%>large</size></u>

        <mark>A plain highlight</mark> and <round=#E3A93B80>one that is round only where it begins and where it ends</round>, <round=mist,glyph>glyph by glyph</round>.

        <round=mist,line,glyph>Lines that are painted glyph by glyph</round>, <i><round=#6E5A9E50>leaning</round></i>.

        Before <round=mist,block>a block that follows the steps of its lines from the first to the last one, round inside too,</round> after.

        And <round=mist,block,line>a block whose paint starts anew on each of its lines, however long</round>
        or <round=checks,block,glyph>in each glyph that it lies behind.</round>

        <round=#22304A,line,,,,,,,content,,,,above>Hidden</round> over the text; <round=#E3A93B,line,,,,,,,,,,,above,,multiply>multiplied</round> with it.

        Sprites <sprite=gem> in a line, <shadow>with a shadow <sprite=gem></shadow>, <size=150%><sprite=gem></size> large,
        turned <sprite=gem,,,,,,,,0.5 0.5,30> and a node <obj=chip> too.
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
        // With this provider the tag can take names such as sunset as well as colours. The tags s
        // and mark have none, and their samples name no paint.
        text.Styles.Add(Style.Tag(new UnderlineModifier { Provider = Swatches.Provider() }, "u"));
        text.Styles.Add(Style.Tag(new StrikethroughModifier(), "s"));
        text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        text.Styles.Add(Style.Tag(new HighlightModifier(), "mark"));
        // The same modifier as for mark, set up with rounder corners and named paints. The radius
        // is in em, so it grows with the letters: about 16 at size 54.
        text.Styles.Add(Style.Tag(new HighlightModifier { Provider = Swatches.Provider(), CornerRadius = UnitValue.Em(0.3f) }, "round"));
        text.Styles.Add(Style.Tag(new SpriteModifier { Provider = Sprites() }, "sprite"));
        text.Styles.Add(Style.Tag(new ObjModifier { Provider = Objects() }, "obj"));
        return text;
    }

    static InlineSpriteProvider Sprites()
    {
        var gem = new Picture(64, 64);
        // Fills a diamond around 31.5, the middle of pixels 0 to 63. In row 31 the sum stays below
        // 30 from x = 3 to x = 60. Pixels outside it are left as the new picture has them, and the
        // colour changes at half the height.
        for (var y = 0; y < gem.Height; y++)
            for (var x = 0; x < gem.Width; x++)
                if (Math.Abs(x - 31.5f) + Math.Abs(y - 31.5f) < 30) gem[x, y] = (Color32)Color.Hex(y < 32 ? "2A9D8F" : "9FD8CF");
        var provider = new InlineSpriteProvider();
        provider.Entries.Add(new() { Name = "gem", Sprite = new(gem.ToTexture()), BearingOffset = new(0, -0.15f) });
        return provider;
    }

    static InlineObjProvider Objects()
    {
        var provider = new InlineObjProvider();
        // The advance equals the width in Size, so that the text after the chip goes on where the
        // chip ends.
        provider.Entries.Add(new() { Name = "chip", Template = new ChipTemplate(Color.Hex("E3A93B")), Size = new(2, 0.75f), Advance = 2 });
        return provider;
    }

    /// <summary>
    /// Builds the node that stands in the line for obj=chip. Its own box has no extent; the
    /// measures are given in the provider's entry.
    /// </summary>
    sealed class ChipTemplate(Color color) : Template<Shape>
    {
        protected override Node Build(Shape chip)
        {
            (chip.Color, chip.Corners) = (color, Corners.Round);
            return new("Chip", rect: UiRect.Box(0, 0)) { chip };
        }
    }
}
