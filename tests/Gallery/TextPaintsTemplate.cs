/*
 * Shows two large texts that share one area of the card: Layers is set from the top, Fills from
 * the bottom. Text gives both the same set of tags, so any sample can move from one to the other.
 * As they share the area, lines added to either bring them closer until they overlap.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class TextPaintsPage : UiComponent;

/// <summary>Fills, strokes, shadows, filters and bent baselines.</summary>
sealed class TextPaintsTemplate : Template<TextPaintsPage>
{
    /// <summary>
    /// Tags nest, and the outer ones act on what the inner ones draw: order stands around stroke
    /// because it arranges the stroke against the letters' faces. The names sunset and checks come
    /// from Swatches.
    /// </summary>
    const string Layers = """
        <color=white><stroke=#22304A,0.06>Outside</stroke></color> <inside=#E3A93B,3px>inside</inside>
        <color=white><stroke=sunset,0.1,,,range>Gradient</stroke> <stroke=checks,0.1>rims</stroke></color>
        <shadow>Shadow</shadow> <glow=#E3A93B>glow</glow>
        <color=#CFE3EC><inner=#22304A,0.03 -0.04,0.05>Pressed in</inner></color> <color=#E3A93B><extrude=0.12 -0.12,#B98220,#22304A>deep</extrude></color>
        <color=white><order><stroke=#22304A,0.16>overlap</stroke></order> <order=glyph,true><stroke=#22304A,0.16>reverse</stroke></order></color>

        <arc=50,center><u>Over the hill and far</u></arc>
        """;

    /// <summary>
    /// Places left empty between commas keep their settings, so glyph is the fourth value and 90
    /// the seventh. The samples in grey are there to show the filter over a gradient as well as
    /// over a plain colour.
    /// </summary>
    const string Fills = """
        <fill=sunset>A gradient over it all,</fill>
        <fill=sunset,0,0,glyph,,,90>by glyph</fill> or <fill=checks>a texture</fill>
        <grey><fill=sunset>Grey</fill> <color=red>red</color></grey> <grey=0.5><color=red>half</color></grey>

        <curve=70><shadow><fill=sunset>Up and down again</fill></shadow></curve>
        """;

    protected override Node Build(TextPaintsPage page) => new("TextPaints", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        new Node("Layers", rect: UiRect.Fill(40, 40, 40, 40)) { Text(Layers, VerticalAlignment.Top) },
        new Node("Fills", rect: UiRect.Fill(40, 40, 40, 40)) { Text(Fills, VerticalAlignment.Bottom) },
    };

    static Glyphora Text(string markup, VerticalAlignment alignment)
    {
        var text = new Glyphora { Text = markup, VerticalAlignment = alignment, FontSize = 92, Font = Kit.Font(FontWeight.Bold), Color = Kit.Ink };
        text.Styles.Add(Style.Tag(new ShadowModifier(), "shadow"));
        text.Styles.Add(Style.Tag(new GlowModifier(), "glow"));
        text.Styles.Add(Style.Tag(new ExtrudeModifier(), "extrude"));
        // Paint names work in stroke and fill, which have a provider. Without it, sunset and
        // checks would have nothing to be looked up in.
        text.Styles.Add(Style.Tag(new StrokeModifier { Provider = Swatches.Provider() }, "stroke"));
        text.Styles.Add(Style.Tag(new FillModifier { Provider = Swatches.Provider() }, "fill"));
        // The same class as for stroke, with another alignment under a tag of its own, so the
        // markup needn't state it. It has no provider, and its sample gives a plain colour.
        text.Styles.Add(Style.Tag(new StrokeModifier { Align = -1 }, "inside"));
        text.Styles.Add(Style.Tag(new InnerShadowModifier(), "inner"));
        text.Styles.Add(Style.Tag(new FilterModifier(), "grey"));
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.Styles.Add(Style.Tag(new PaintOrderModifier(), "order"));
        text.Styles.Add(Style.Tag(new UnderlineModifier(), "u"));
        text.Styles.Add(Style.Tag(new ArcModifier(), "arc"));
        text.Styles.Add(Style.Tag(new CurveModifier(), "curve"));
        return text;
    }
}
