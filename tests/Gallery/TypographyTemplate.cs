/*
 * Stacks samples of typography, each in a tinted box. The table s_samples holds a markup, a height
 * and whether it wraps; Build turns each entry into a box below the ones before it, and Text
 * registers the tags that the samples use. A new sample needs an entry there, and also a tag in
 * Text if it uses one that isn't registered yet.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class TypographyPage : UiComponent;

/// <summary>Letters, spacing, paragraphs and cut texts, each in a tinted box of its own.</summary>
sealed class TypographyTemplate : Template<TypographyPage>
{
    const string Saying = "The sea keeps no calendar, yet it is never late, and the ferry keeps two of them.";

    /// <summary>
    /// Heights are set by hand and not measured, so a sample that grows needs a larger one. Those
    /// that don't wrap are there to be cut at the end of a single line. With the gaps, the boxes
    /// now end at 2198.
    /// </summary>
    static readonly (string Text, float Height, bool Wraps)[] s_samples =
    [
        ("H<sub>2</sub>O, 3 m<sup>2</sup>, the 4<sup>th</sup> <caps>Small Capitals</caps> <upper>loud</upper> <lower>QUIET</lower>", 70, true),
        ("<space=0.2em>spaced</space> <space=-3>tight letters</space> <words=1em>far a part</words> <cells>1118 iiW</cells>", 70, true),
        ("البحر لا يملك <space=22>تقويما سلام</space> <space=-4>ومع ذلك</space>", 80, true),
        ("A <ruby=harbour>port</ruby>, a <ruby=sea>mare nostrum</ruby>, <ruby=うみ>海</ruby>は<ruby=こよみ>暦</ruby>を持たない", 100, true),
        ("- Mend the nets\n  - the blue one, which has been waiting behind the shed since spring\n1. Tar the boat\n  4. twice\n    9. slowly", 330, true),
        ($"<align=justify>{Saying} {Saying}</align>\n<align=end>The Ferryman</align>", 280, true),
        ($"Tides: <indent=2em>{Saying}</indent>", 120, true),
        ("<gap=0.6em><line=80%>Close lines, which stand nearer to each other than those of the others do.</line>\nThen a gap.</gap>", 190, true),
        ("Monday at noon<sep>Tuesday at dawn<sep>Wednesday at dusk<sep>Never<sep>Soon", 120, true),
        ($"<dots>{Saying}</dots>", 60, false),
        ($"<dots=0.5>{Saying}</dots>", 60, false),
        ($"<dots=0>{Saying}</dots>", 60, false),
        ($"<dots>{Saying} {Saying}\n{Saying}</dots> more", 120, true),
        ($"<fade>{Saying}</fade>", 60, false),
        ($"<fade=0.5>{Saying}</fade>", 60, false),
        ("<trim=cap,baseline>TRIMMED TO ITS CAPITALS</trim>", 28, true),
    ];

    protected override Node Build(TypographyPage page) => new("Typography", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        s_samples.Select((sample, i) =>
            new Node("Box", rect: UiRect.Box(1000, sample.Height, 40, -30 - s_samples.Take(i).Sum(above => above.Height + 24), Anchor.TopLeft))
            {
                new Shape { Color = Kit.PaleSky },
                new Node("Text", rect: UiRect.Fill()) { Text(sample.Text, sample.Wraps) },
            }),
    };

    /// <summary>
    /// Makes new modifiers on each call, so the samples share none. Each text gets the whole set,
    /// though its markup uses a few of them.
    /// </summary>
    static Glyphora Text(string markup, bool wraps)
    {
        var text = new Glyphora { Text = markup, FontSize = 38, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink, WordWrap = wraps };
        // One class serves both sup and sub, told apart by Mode. The fade is 4 em long, 152 at
        // this size, unless a sample's tag says otherwise.
        foreach (var (modifier, tag) in new (BaseModifier, string)[]
        {
            (new ScriptPositionModifier(), "sup"), (new ScriptPositionModifier { Mode = ScriptPositionModifier.Placement.Sub }, "sub"),
            (new SmallCapsModifier(), "caps"), (new UppercaseModifier(), "upper"), (new LowercaseModifier(), "lower"),
            (new CharacterSpacingModifier(), "space"), (new WordSpacingModifier(), "words"), (new CharacterWidthModifier(), "cells"),
            (new AlignmentModifier(), "align"), (new IndentModifier(), "indent"), (new LineHeightModifier(), "line"), (new ParagraphSpacingModifier(), "gap"),
            (new EllipsisModifier(), "dots"), (new TruncateModifier { FadeLength = UnitValue.Em(4) }, "fade"),
            (new TextBoxTrimModifier { OverEdge = TextOverEdge.CapHeight }, "trim"),
        }) text.Styles.Add(Style.Tag(modifier, tag));
        // These three are found by parse rules of their own instead of Style.Tag: a ruby with its
        // reading, list lines that begin with a dash or a number, and the separator, which stands
        // alone without a closing tag.
        text.Styles.Add(Style.FromSource(new RubyParseRule(), new RubyModifier()));
        text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        text.Styles.Add(Style.FromSource(new SeparatorParseRule(), new SeparatorModifier()));
        return text;
    }
}
