/*
 * Shows one long text full of formulas, set with a maths font that is read from the machine. Build
 * lays out the page, and Text decides what is on it: the samples with their parse rules, or a
 * notice naming the font file when no font could be made.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Testing;

namespace Zarnock.Gallery;

sealed class FormulasPage : UiComponent;

/// <summary>Formulas within lines and on their own, in colours and sizes, and one that is none.</summary>
sealed class FormulasTemplate : Template<FormulasPage>
{
    /// <summary>
    /// A raw string that isn't interpolated, so backslashes, braces and dollar signs reach the
    /// parser as typed. The last line holds an unclosed fraction and two prices, which are there to
    /// stay plain text.
    /// </summary>
    const string Formulas = """
        The tide stands at $h(t) = h_0 + a_1^2 \cos(\omega t - \varphi')$, about $\frac{3}{4}$ of the way up the pier.
        \[ x = \frac{-b \pm \sqrt{b^2 - 4ac}}{2a} \qquad \sqrt[3]{\frac{1}{1 + \frac{1}{x}}} \]
        \[ \sum_{k=1}^{n} \binom{n}{k} \leq \int_0^\infty e^{-x^2} \,\mathrm{d}x \quad \lim_{n \to \infty} \left(1 + \frac{1}{n}\right)^n \]
        \[ \begin{pmatrix} a & -b \\ 10 & d \\ e & f \\ g & h \\ i & j \end{pmatrix} \quad |x| = \begin{cases} x & \text{if } x \geq 0 \\ -x & \text{otherwise} \end{cases} \]
        \[ \begin{aligned} (a + b)^2 &= (a + b)(a + b) \\ &\stackrel{!}{=} a^2 + 2ab + b^2 \end{aligned} \]
        Marks: $\hat{x}\ \hat{i}\ \tilde{A}\ \bar{f}\ \dot{m}\ \vec{v}\ \widehat{abc}\ \widetilde{x + y}\ \vec{ABCD}\ \ddot{ab}\ \overline{z + w}\ \underline{xy}$
        In <color=#2E7D75>colour, $\frac{a}{\sqrt{b}}$</color>, and <size=200%>larger, $\frac{a_i}{\sqrt{b}} + 1$</size>,
        with a tag: <math>\operatorname{tide}(t) \in [0, 1]</math>.
        No formula: $\frac{1}{$. Nor are prices: $5 for a net, $12 for a buoy.
        """;

    protected override Node Build(FormulasPage page) => new("Formulas", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        new Node("Text", rect: UiRect.Fill(40, 40, 40, 40)) { Text() },
    };

    static Glyphora Text()
    {
        var text = new Glyphora { Text = $"This page needs the font {InstalledMathFont.FileName}.", FontSize = 42, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink };
        // The notice is already in place, so without a font the text goes back as it is, with no
        // rules or tags.
        if (GlyphoraFont.CreateFontAsset(InstalledMathFont.Read()) is not { } font) return text;
        text.Text = Formulas;
        // Each kind of delimiter gets a rule of its own, and they share the one font. A new enum
        // value is taken up without a change here.
        foreach (var delimiters in Enum.GetValues<MathDelimiters>())
            text.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, new MathModifier { MathFont = font }));
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        return text;
    }
}
