/*
 * Feeds formulas to MathParser and checks three things: the tree of nodes, the place named in an
 * error, and the placeholders that MathParseRule leaves in a text. A tree is compared as a string,
 * written by a walk over the node list from its root along the child indices. A fault is compared
 * by its whole message, with the offset taken from an arrow in the test data. The last test goes
 * through Parsed with a second rule for b tags beside the one for formulas, so it covers how
 * delimiters are found and not just what stands between them.
 */
using Halvane.Tests.Markup;

namespace Halvane.Tests.Formulas;

public sealed class MathParserTests
{
    /// <summary>
    /// In an expected tree an atom is its character, with a colon and its type unless that is Ord,
    /// and braces hold a group. In the second row the percent sign starts a comment that runs to
    /// the end of the line: "+y" is lost, and {5 0} is followed at once by the minus of the next
    /// line.
    /// </summary>
    [Theory]
    [InlineData("% nothing", "{}")]
    [InlineData("x=50%+y\r\n-h", "{𝑥 =:Rel {5 0} −:Bin ℎ}")]
    [InlineData("1.2.3~\u200B\u00A0a{=}", "{{1 . 2} .:Punct 3 𝑎 =:Rel}")]
    [InlineData("x^12y^ab", "{Script(𝑥,{1 2},) Script(𝑦,𝑎,) 𝑏}")]
    [InlineData("^2", "Script({},2,)")]
    [InlineData("f_1^2' '", "Script(𝑓,{2 {′ ′}},1)")]
    [InlineData(@"\alpha2\Gamma∂≤\mathrm{d\pi}𝔸", "{𝛼 2 Γ 𝜕 ≤:Rel {d π} 𝔸}")]
    [InlineData(@"\epsilon\varepsilon\phi\varphi\imath\lvert∣⋅", "{𝜖 𝜀 𝜙 𝜑 𝚤 ∣:Open ∣:Rel ⋅:Bin}")]
    [InlineData(@"∑_1\nolimits\int\smallint\lim\sin\operatorname*{am}", "{Script(∑:Side!,,1) ∫:Side! ∫:Side lim:Display sin:Side am:Display}")]
    [InlineData(@"\dfrac{a}{b}", "{Style(Display) Fraction(rule=True)(𝑎,𝑏,)}")]
    [InlineData(@"\binom{n}{k}", "Delim(L=U+0028, R=U+0029)(Fraction(rule=False)(𝑛,𝑘,),,)")]
    [InlineData(@"\sqrt[3]{]}", "Radical(degree=True)(]:Close,3,)")]
    [InlineData(@"\left. \hat{x} \right\rangle", "Delim(L=U+0000, R=U+27E9)(Accent(U+0302)(𝑥,,),,)")]
    [InlineData(@"\begin{cases} a & \\ c & d \\ \end{cases}", "Matrix(2x2){{𝑎} {{}} {𝑐} {𝑑}}")]
    [InlineData(@"\text{ if }\!\hspace{ -.5 em }\%\underset{a}{b}", "{\" if \" Space(-3mu) Space(-9mu) % Script(𝑏,,𝑎)}")]
    public void A_formula_becomes_its_tree(string formula, string tree)
    {
        var nodes = new MathNodeList();
        MathParser.Parse(formula, ref nodes);

        Assert.Equal(tree, Written(nodes.root));

        // An index of None gives an empty string, so a missing child shows as an empty place
        // between commas: x^12 becomes Script(𝑥,{1 2},), with the superscript second and the
        // subscript third. The arms are tried in order, so the one for leaves sees just the types
        // that no arm above it names.
        string Written(int index) => index == MathNode.None ? "" : nodes[index] switch
        {
            { type: MathNodeType.Atom } atom => char.ConvertFromUtf32(atom.codepoint) + (atom.atomType == MathAtomType.Ord ? "" : $":{atom.atomType}"),
            { type: MathNodeType.Reference } reference => Written(reference.child0),
            { type: MathNodeType.Group } group => Members(group),
            { type: MathNodeType.Matrix } matrix => matrix + Members(matrix),
            { type: MathNodeType.Text } text => $"\"{Source(text)}\"",
            { type: MathNodeType.Operator } op => $"{(op.codepoint == 0 ? Source(op) : (char)op.codepoint)}:{op.LimitPlacement}{(op.IsLargeOperator ? "!" : "")}",
            { child0: MathNode.None } leaf => leaf.ToString(),
            var node => $"{(node.type == MathNodeType.Script ? "Script" : node)}({Written(node.child0)},{Written(node.child1)},{Written(node.child2)})",
        };

        // The children of a group or matrix lie side by side in the node list, so a start and a
        // count are enough to find them.
        string Members(MathNode node) => $"{{{string.Join(' ', Enumerable.Range(node.childStart, node.childCount).Select(Written))}}}";
        // Text and named operators keep no characters of their own but a range of the formula. For
        // \lim the range is "lim", without the backslash.
        string Source(MathNode node) => formula.Substring(node.commandStart, node.commandLength);
    }

    /// <summary>The arrow marks where.</summary>
    [Theory]
    [InlineData("a →}")]
    [InlineData("{a→")]
    [InlineData("x^2→ ^3")]
    [InlineData("f'→^2")]
    [InlineData("x_ →&")]
    [InlineData(@"x\limits →y")]
    [InlineData(@"\frac→12")]
    [InlineData(@"\mathbf →{x}")]
    [InlineData(@"a\→")]
    [InlineData(@"\left\|→ x \right|")]
    [InlineData(@"\left( {x \right→)}")]
    [InlineData(@"\text{a\b→}")]
    [InlineData(@"\text{50%}→")]
    [InlineData(@"\hspace{2pt}→")]
    [InlineData(@"\hspace{NaNem}→")]
    [InlineData(@"\begin{array}→a\end{array}")]
    [InlineData(@"\begin{pmatrix}a\end{bmatrix}→")]
    [InlineData(@"\begin{matrix}a&b\\c\\→d&e\end{matrix}")]
    [InlineData(@"\begin{matrix}a&b\\c→ \end{matrix}")]
    public void A_fault_is_told_with_its_place(string marked)
    {
        // With the arrow taken out, its index in the marked string is the offset in the formula.
        // For "x^2→ ^3" that is 3, right behind the first superscript and before the space, not 4
        // where the second ^ stands.
        var (formula, nodes) = (marked.Replace("→", ""), new MathNodeList());
        var error = Assert.Throws<FormatException>(() => MathParser.Parse(formula, ref nodes));

        Assert.Equal($"Invalid math expression at UTF-16 offset {marked.IndexOf('→')}: \"{formula}\".", error.Message);
    }

    /// <summary>
    /// A stack overflow can't be caught in .NET and would end the whole test run. The exception
    /// therefore shows that the parser stops by itself, whether the nesting comes from groups,
    /// scripts, roots or operators with primes and limits.
    /// </summary>
    [Theory]
    [InlineData("", "{")]
    [InlineData("", "x^{")]
    [InlineData("", @"\sqrt[")]
    [InlineData(@"\sum", @"'\limits")]
    public void No_formula_is_deep_enough_to_exhaust_the_stack(string start, string step)
    {
        var nodes = new MathNodeList();
        Assert.Throws<FormatException>(() => MathParser.Parse(start + string.Concat(Enumerable.Repeat(step, 100_000)), ref nodes));
    }

    /// <summary>A formula is written as #, a line separator as /.</summary>
    [Theory]
    [InlineData(MathDelimiters.Tags, "a <MATH> x </math> b</math> <math>", "a # b</math> <math>", " x ")]
    [InlineData(MathDelimiters.LatexInline, "$ 9$, from $5 to $ 7 or 6-$8", "$ 9$, from $5 to $ 7 or 6-$8", "")]
    [InlineData(MathDelimiters.LatexInline, "$a\\$\nb$ $$c$$ \\(d\n\n\\\\)\\)", "# $#$ #", "a\\$\nb|c|d\n\n\\\\)")]
    [InlineData(MathDelimiters.LatexInline, "$a\n \nb$", "$a\n \nb$", "")]
    [InlineData(MathDelimiters.LatexInline, "$5 and $6.\n$x_1$ or $y$", "$5 and $6.\n# or #", "x_1|y")]
    [InlineData(MathDelimiters.LatexInline, "$a or $b\n\n$c$ \\(d $e $f$", "$a or $b\n\n# \\(d $e #", "c|f")]
    [InlineData(MathDelimiters.LatexDisplay, @"a \[ x \]  b $c$", "a /#/b $c$", "x")]
    [InlineData(MathDelimiters.LatexDisplay, "a\n  $$x$$\nb", "a\n#\nb", "x")]
    [InlineData(MathDelimiters.LatexDisplay, "\\[x\\] \\[y\\]\\\\*[2pt]\r\n  b", "#/#/b", "x|y")]
    [InlineData(MathDelimiters.LatexDisplay, "<b>$$x$$</b>\n<b>$$y$$</b> a<b>$$z$$</b>", "#\n#/ a/#", "x|y|z")]
    [InlineData(MathDelimiters.LatexDisplay, @"a\[ \]b", "a/b", "")]
    [InlineData(MathDelimiters.LatexDisplay, @"\begin {equation*}x\end{equation}\end {equation*}\begin{Equation}", @"#/\begin{Equation}", @"x\end{equation}")]
    public void The_rule_leaves_a_placeholder_for_each_formula(MathDelimiters delimiters, string source, string text, string formulas)
    {
        // The b tags are gone from the expected text of the row that has them around $$. There a
        // formula between tags still counts as alone on its line and gets no separator, while the
        // one behind " a" does.
        var parsed = new Parsed(source, new MathParseRule { Delimiters = delimiters }, new TagRule("b"));

        // The placeholder is U+FFFC, the object replacement character, which is hard to see in
        // test data and so is compared as #.
        Assert.Equal(text, Parsed.Readable(parsed.Text).Replace('\uFFFC', '#'));
        Assert.Equal(formulas, string.Join('|', parsed.Found.Select(found => found.Range.parameter).OfType<string>()));
    }
}
