/*
 * Drives one text through a chain of random states and checks after each that it draws the same
 * triangles and hit areas as a text newly made in that state. A State is plain data, a markup and
 * one choice for each knob; a Subject owns the real text and applies a State to it through the
 * Knobs table. DifferenceAfter keeps the order that the comparison needs: apply the state, step
 * the host, select, step again and only then read Drawn. When a difference turns up, Simplify
 * replays smaller pairs of states on new subjects, and the test fails with the smallest pair it
 * found.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Components;

/// <summary>
/// A text that is changed at random, in all ways in which a screen changes its texts, and each time compared with a new one. ONE_LOOK_STEPS has it go on
/// for as long as you like, ONE_LOOK_SEED begins elsewhere.
/// </summary>
public sealed class OneLookTests : IDisposable
{
    /// <summary>
    /// Holds for the distance between two corners only: 0.01 apart passes and 0.03 fails, while
    /// colors have to be equal.
    /// </summary>
    const float Tolerance = 0.02f;

    static readonly int s_steps = Number("ONE_LOOK_STEPS", 100);

    /// <summary>
    /// xUnit makes a new instance of the class for each case, so no two cases share a host or its
    /// messages.
    /// </summary>
    readonly TextHost host = new();

    /// <summary>
    /// Both settings are set through static calls, so they are replaced here to keep a case from
    /// starting with what an earlier test set. The host exists by then, because field initialisers
    /// run before the constructor's body.
    /// </summary>
    public OneLookTests()
    {
        HalvaneSettings.SetInstance(new());
        GlyphoraSettings.SetInstance(new());
    }

    /// <summary>
    /// A variable that is unset or isn't a whole number makes TryParse return false, which gives
    /// the fallback: 100 steps, and 0 to add to the seed.
    /// </summary>
    static int Number(string variable, int otherwise) => int.TryParse(Environment.GetEnvironmentVariable(variable), out var number) ? number : otherwise;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The same subject lives through all steps, so whatever a state leaves behind in it can show
    /// in any later one. All choices come from one Random, which lets a seed and a step count
    /// replay a failure.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void A_text_looks_as_if_it_had_never_been_another(int seed)
    {
        // With ONE_LOOK_SEED at 100 the four cases run seeds 101 to 104. The failure message names
        // this sum, not the number in the case.
        seed += Number("ONE_LOOK_SEED", 0);
        var random = new Random(seed);
        var state = State.Plain;
        var old = new Subject(host);
        // The plain state is laid out before the loop, so that step 0 already changes a text that
        // has been drawn.
        old.Take(state);
        host.Step();
        for (var step = 0; step < s_steps; step++)
        {
            // Kept because the change from this state to the next is what Simplify tries to
            // reproduce, without the steps before it.
            var last = state;
            state = state.Change(random);
            if (DifferenceAfter(old, state) is not { } difference) continue;
            (last, state) = Simplify(last, state);
            // The interpolation runs from left to right, and DifferenceAfter clears the messages
            // first, so those listed at the end belong to the simplified run. If the pair alone
            // doesn't reproduce the difference, "Simplified" stays empty and the states are the
            // unshortened ones; the cause then lies in earlier steps.
            Assert.Fail($"Seed {seed}, step {step}: {difference}\nSimplified: {DifferenceAfter(last, state)}\nbefore: {last}\nafter:  {state}\n{string.Join('\n', host.Messages)}");
        }
    }

    /// <summary>
    /// Compares a picture that follows a new layout with one that is made again without any change
    /// to text or size. It does so at 40 widths, from 60 to 411, so that lines break and the
    /// ellipsis cuts at many different places around the ruby.
    /// </summary>
    [Fact]
    public void A_picture_made_anew_shows_what_the_last_one_did()
    {
        var subject = new Subject(host);
        subject.Take(State.Plain with { Markup = "<dots>The <ruby=high>low</ruby> <ruby=far>near</ruby> sea <u>is</u> here</dots>" });
        // Has to follow Take, which sets the size through the Width and Height knobs, here to 400
        // by 300. The loop changes only the width and keeps the height of 50.
        subject.Text.Rect.SizeDelta = new(200, 50);
        for (var width = 60; width < 420; width += 9)
        {
            subject.Text.Rect.SizeDelta = subject.Text.Rect.SizeDelta with { X = width };
            host.Step();
            // Drawn builds a new list at each call, so this one keeps the old picture while the
            // next step draws another.
            var drawn = subject.Drawn;
            subject.Touch();
            host.Step();
            Assert.Null(Difference(drawn, subject.Drawn));
        }
    }

    /// <summary>What a text shows otherwise in a state than a new one; null for nothing.</summary>
    string? DifferenceAfter(Subject old, State state)
    {
        // Cleared first, so that an exception found at the end was logged during this comparison
        // and not by an earlier step.
        host.Messages.Clear();
        old.Take(state);
        host.Step();
        // The selection can only be set once the step above has laid the text out. The old
        // subject's selection is drawn by the steps that follow for the new one, so both are
        // complete when they are compared.
        old.Select();
        var fresh = new Subject(host);
        fresh.Take(state);
        host.Step();
        fresh.Select();
        host.Step();
        var difference = Difference(fresh.Drawn, old.Drawn);
        // Second check, made only if the first found nothing: the new text is asked for another
        // picture of the same state, which has to equal its first.
        if (difference is null)
        {
            var drawn = fresh.Drawn;
            fresh.Touch();
            host.Step();
            if (Difference(drawn, fresh.Drawn) is { } later) difference = "in the next picture " + later;
        }
        // The new subject is removed after each comparison; otherwise every step would leave one
        // more text in the host. The old one stays, since the caller goes on with it.
        fresh.Text.Node!.DestroyNow();
        // What fails for both leaves no difference.
        return difference ?? host.Messages.Find(message => message.Severity == LogSeverity.Exception).Message;
    }

    /// <summary>
    /// Replays a single change on a subject of its own, with no longer history than the first
    /// state. Simplify depends on this: each attempt starts afresh, so an attempt that was given up
    /// can't affect the next.
    /// </summary>
    string? DifferenceAfter(State before, State after)
    {
        var old = new Subject(host);
        old.Take(before);
        host.Step();
        var difference = DifferenceAfter(old, after);
        old.Text.Node!.DestroyNow();
        return difference;
    }

    /// <summary>Leaves out of two states whatever the difference doesn't need.</summary>
    (State Before, State After) Simplify(State before, State after)
    {
        // A difference that needs more history than these two states can't be made smaller here,
        // since no attempt could be judged, so the pair goes back as it came.
        if (DifferenceAfter(before, after) is null) return (before, after);
        // Goes round until a whole pass changes nothing, because one thing left out can make
        // another needless. The states are compared as text: record equality would compare the
        // Knobs arrays by reference, and With makes a new array each time.
        for (var last = ""; last != $"{before}{after}";)
        {
            last = $"{before}{after}";
            (before, after) = SimplifyOnce(before, after);
        }
        return (before, after);
    }

    (State Before, State After) SimplifyOnce(State before, State after)
    {
        // The attempts go from large to small. First both states get the same markup, which, if
        // the difference remains, shows that the knobs alone cause it and lets later cuts shorten
        // both at once.
        Try(before with { Markup = after.Markup }, after);
        for (var knob = 0; knob < before.Knobs.Length; knob++)
        {
            // For each knob, first the change is taken out, then the knob is put to its first
            // choice in both states, then in the earlier one only. Each attempt builds on the last
            // that was kept, since Try replaces the captured before and after.
            Try(before.With(knob, after.Knobs[knob]), after);
            Try(before.With(knob, 0), after.With(knob, 0));
            Try(before.With(knob, 0), after);
        }
        // Cuts out pieces of half the length, then a quarter and so on down to single characters:
        // for 20 characters the pieces are 10, 5, 2 and 1 long. Going from the end towards the
        // start keeps the places still to be tried valid after a cut. Halves of a tag may be left
        // over, which is fine as long as the difference remains.
        for (var length = after.Markup.Length / 2; length > 0; length /= 2)
            for (var start = after.Markup.Length - length; start >= 0; start -= length)
            {
                if (start + length > after.Markup.Length) continue;
                // Equal markups are cut together and stay equal; otherwise a cut would bring in a
                // change of text that the pair didn't have.
                var shorter = after.Markup.Remove(start, length);
                Try(before.Markup == after.Markup ? before with { Markup = shorter } : before, after with { Markup = shorter });
            }
        // Only for markups that differ: the earlier one is shortened by single characters from its
        // end, and the loop stops if the two become equal.
        for (var start = before.Markup.Length - 1; start >= 0 && before.Markup != after.Markup; start--)
            Try(before with { Markup = before.Markup.Remove(start, 1) }, after);
        return (before, after);

        // Keeps the simpler pair if it still shows any difference, even another one than at first,
        // which is why the test works out the simplified difference anew.
        void Try(State simplerBefore, State simplerAfter)
        {
            if (DifferenceAfter(simplerBefore, simplerAfter) is not null) (before, after) = (simplerBefore, simplerAfter);
        }
    }

    /// <summary>
    /// Reports only the first corner that is off. Corners are compared in drawing order, so the
    /// same shapes drawn in another order count as a difference. Two triangles make a quad, hence
    /// the division by 6: corner 13 belongs to quad 2.
    /// </summary>
    static string? Difference(List<(Vector3 Place, Color32 Color)> expected, List<(Vector3 Place, Color32 Color)> actual)
    {
        if (expected.Count != actual.Count) return $"{actual.Count / 6} quads for {expected.Count / 6}";
        for (var i = 0; i < expected.Count; i++)
            if (Vector3.Distance(expected[i].Place, actual[i].Place) > Tolerance || expected[i].Color != actual[i].Color)
                return $"quad {i / 6} of {expected.Count / 6} is at {actual[i]} and not at {expected[i]}";
        return null;
    }

    /// <summary>All that can be set, as places in the lists of what it can be.</summary>
    sealed record State(string Markup, int[] Knobs)
    {
        /// <summary>
        /// The Arabic word makes lines that mix both directions, and the digits add runs that
        /// belong to neither alphabet.
        /// </summary>
        static readonly string[] s_words = ["sea", "fjord", "office", "AVA", "late", "12", "x", "tide-table", "يبحر", "W", "88", "harbour"];
        static readonly string[] s_pieces = ["\n", "<ruby=high>low</ruby>", "\n- item\n", "\n12. item\n", @"\begin{tabular}{l|p{2cm}}ab&c d e f\\g&h\end{tabular}"];

        /// <summary>
        /// Zero is the first choice of each knob, so this is the state that Simplify works towards.
        /// </summary>
        public static State Plain => new("sea", new int[Subject.Knobs.Length]);

        /// <summary>
        /// Copies the array, so that a state kept elsewhere, such as the last one, doesn't change
        /// with the new one.
        /// </summary>
        public State With(int knob, int choice) => new(Markup, [.. Knobs.Select((known, i) => i == knob ? choice : known)]);

        public State Change(Random random)
        {
            // The clone keeps this state as it was; the test still needs it as the state before.
            var (markup, knobs) = (Markup, (int[])Knobs.Clone());
            if (random.Next(3) == 0) markup = Write(random, depth: 0);
            // With the old markup one to three knobs are turned, with a new one none to three. A
            // knob may draw the choice it already has, and then a step can leave everything as it
            // was.
            for (var changes = random.Next(markup == Markup ? 1 : 0, 4); changes > 0; changes--) Turn(random.Next(knobs.Length));
            return new(markup, knobs);

            void Turn(int knob) => knobs[knob] = random.Next(Subject.Knobs[knob].Choices);
        }

        static string Write(Random random, int depth)
        {
            var text = new StringBuilder();
            for (var parts = random.Next(1, 6); parts > 0; parts--)
            {
                if (random.Next(6) == 0) text.Append(s_pieces[random.Next(s_pieces.Length)]);
                else if (depth > 3 || random.Next(2) == 0) text.Append(s_words[random.Next(s_words.Length)]);
                else
                {
                    // Tags open at depths 0 to 3, so up to four are nested, and deeper calls write
                    // only words and pieces. For the value, 0 means none: "dots" draws 0 to 2 and
                    // gives <dots>, <dots=0.5> or <dots=0>.
                    var (name, values) = Subject.Tags[random.Next(Subject.Tags.Length)];
                    var value = random.Next(values.Length + 1) is > 0 and var chosen ? "=" + values[chosen - 1] : "";
                    text.Append($"<{name}{value}>{Write(random, depth + 1)}</{name}>");
                }
                if (random.Next(4) > 0) text.Append(' ');
            }
            return text.ToString();
        }

        /// <summary>
        /// Knobs on their first choice are left out, and line breaks are written as \n to keep a
        /// state on one line. "Width 2" stands for the choice at index 2, a width of 230. Simplify
        /// also compares these strings, so what is missing here it can't see.
        /// </summary>
        public override string ToString() =>
            $"{Markup.Replace("\n", "\\n")} | "
            + $"{string.Join(", ", Subject.Knobs.Where((_, i) => Knobs[i] > 0).Select(knob => $"{knob.Name} {Knobs[Array.IndexOf(Subject.Knobs, knob)]}"))}";
    }

    /// <summary>A text with every kind of style.</summary>
    sealed class Subject
    {
        /// <summary>
        /// Set takes the index of a choice, from 0 to Choices - 1, and not the value itself.
        /// </summary>
        public sealed record Knob(string Name, int Choices, Action<Subject, int> Set);

        /// <summary>
        /// Modifiers that a knob changes are held in fields; those that only markup uses are made
        /// in the constructor.
        /// </summary>
        readonly SizeModifier size = new();
        readonly CharacterSpacingModifier spacing = new();
        readonly LineHeightModifier lineHeight = new();
        readonly ParagraphSpacingModifier gaps = new();
        readonly IndentModifier indent = new();
        readonly AlphaModifier alpha = new();
        readonly ColorModifier color = new();
        readonly BoldModifier bold = new();
        readonly EllipsisModifier dots = new();
        /// <summary>
        /// On manual clocks, here and below, because the old and the new subject have gone through
        /// different numbers of steps when they are compared, and effects that ran with time would
        /// differ for that alone.
        /// </summary>
        readonly RevealModifier reveal = new() { Clock = PlaybackClock.Manual };
        readonly WaveModifier wave = new() { Clock = PlaybackClock.Manual, Phase = 0.3f };
        /// <summary>
        /// The second one is registered as a style, but its name is missing from Tags, so no markup
        /// applies it. Touch relies on that.
        /// </summary>
        readonly RollingModifier rolling = new(), unused = new();
        readonly CurveModifier curve = new();
        readonly StrokeModifier stroke = new();
        readonly CompositeModifier both = new();
        readonly RubyModifier ruby = new();
        readonly ListModifier list = new();
        readonly TextBoxTrimModifier trim = new();
        readonly WordSpacingModifier words = new();
        readonly CharacterWidthModifier cells = new();
        readonly ItalicModifier italic = new();
        readonly ScriptPositionModifier script = new();
        readonly AlignmentModifier align = new();
        readonly TruncateModifier cut = new();
        readonly FillModifier fill = new();
        readonly ShadowModifier shadow = new();
        readonly InnerShadowModifier inner = new();
        readonly FilterModifier filter = new();
        readonly PaintOrderModifier order = new();
        readonly FontSizeMatchModifier match = new();
        readonly FontFeatureModifier features = new();
        readonly LanguageModifier language = new();
        readonly VariationModifier axes = new();
        readonly DirectionModifier direction = new();

        readonly LinkModifier link = new();
        readonly HighlightModifier mark = new();
        readonly GlyphoraSelectable selectable;
        (int From, int To) selected;

        public Glyphora Text { get; }

        /// <summary>
        /// The names given here have to match those in Tags, or the markup written with them would
        /// style nothing. The order counts as well, since the "off" knobs reach the styles by
        /// index.
        /// </summary>
        public Subject(TextHost host)
        {
            // The same size and font size as the first choices of the Width, Height and FontSize
            // knobs.
            Text = host.Add("", 400, 300, 40);
            (string, BaseModifier)[] tags =
            [
                ("size", size), ("sp", spacing), ("ws", words), ("cell", cells), ("b", bold), ("i", italic),
                ("sub", script), ("caps", new SmallCapsModifier()), ("up", new UppercaseModifier()), ("low", new LowercaseModifier()),
                ("c", color), ("a", alpha), ("in", indent), ("lh", lineHeight), ("gap", gaps), ("al", align), ("nb", new NoBreakModifier()),
                ("dots", dots), ("u", new UnderlineModifier()), ("hl", new HighlightModifier()), ("wave", wave),
                ("spin", new SpinModifier { Clock = PlaybackClock.Manual, Phase = 0.1f }), ("roll", rolling), ("curve", curve), ("r", reveal), ("stroke", stroke),
                ("glow", new GlowModifier()), ("both", both), ("cut", cut), ("unused", unused),
                ("fill", fill), ("shade", shadow), ("inner", inner), ("gray", filter), ("order", order), ("one", new UnionModifier()), ("match", match),
                ("feat", features), ("lang", language), ("axes", axes), ("dir", direction),
                ("mark", mark), ("strike", new StrikethroughModifier()), ("deep", new ExtrudeModifier { Steps = 2 }), ("arc", new ArcModifier()), ("link", link),
            ];
            both.Modifiers.Add(new ColorModifier());
            both.Modifiers.Add(new WaveModifier { Clock = PlaybackClock.Manual });
            foreach (var (name, modifier) in tags) Text.Styles.Add(Style.Tag(modifier, name));
            Text.Styles.Add(Style.FromSource(new RubyParseRule(), ruby));
            Text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), list));
            Text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
            // Covers the whole text without markup, so its knobs count in every state unless the
            // style is switched off.
            Text.Styles.Add(Style.WholeText(trim));
            selectable = Text.Node!.AddComponent<GlyphoraSelectable>();
        }

        /// <summary>
        /// What Write may put into markup: each tag name with the values it can take. An empty list
        /// means that the tag appears only without a value and so shows what its modifier's own
        /// settings do, which the knobs change.
        /// </summary>
        public static readonly (string Name, string[] Values)[] Tags =
        [
            ("size", ["24px", "60%", "170%", "+8"]), ("sp", ["4px", "-0.05em", "0.2em"]), ("ws", ["10px"]), ("cell", ["auto", "30px", "1em"]), ("b", []), ("i", []),
            ("sub", ["sup", "sub"]), ("caps", []), ("up", []), ("low", []), ("c", ["#F00", "#00F8"]), ("a", ["30%"]), ("in", ["20px", "2em", "10%"]),
            ("lh", ["20", "150%"]), ("gap", ["10px", "1em"]), ("al", ["center", "end"]), ("nb", []), ("dots", ["0.5", "0"]),
            ("u", ["dotted", "wavy,4px", ",,,0.1,true"]), ("hl", ["red,block", ",line,glyph"]),
            ("wave", ["6"]), ("spin", []), ("roll", []), ("curve", ["20"]), ("r", []), ("stroke", ["#0F0"]), ("glow", ["#0F0"]), ("both", ["#0FF;5"]), ("cut", ["0.4"]),
            ("fill", ["#F0F", ",0,3px"]), ("shade", ["#00F,5px 5px"]), ("inner", []), ("gray", ["0.5"]), ("order", ["layer", "glyph,true"]), ("one", []),
            ("match", ["x,0.7", "c,0.9"]), ("feat", ["-liga", "smcp"]), ("lang", ["tr"]), ("axes", ["700"]), ("dir", ["r", "l"]),
            ("mark", ["lime"]), ("strike", ["red"]), ("deep", []), ("arc", ["-40"]), ("link", ["a.org"]),
        ];

        /// <summary>
        /// The first choice of each knob is the plain one that State.Plain uses and Simplify
        /// returns to. Width and Height each read the size and replace one side, so they can be set
        /// in either order. The last entries switch styles off by index: the constructor adds 46
        /// tagged styles and 4 others, which makes the 50 counted here, and a style added there
        /// needs a higher count to be switched off too. Choice 1 means off, so Enabled gets the
        /// opposite.
        /// </summary>
        public static readonly Knob[] Knobs =
        [
            Of("FontSize", (subject, value) => subject.Text.FontSize = value, 40, 20, 33.3f, 64),
            Of("Width", (subject, value) => subject.Text.Rect.SizeDelta = new(value, subject.Text.Rect.SizeDelta.Y), 400, 90, 230, 900),
            Of("Height", (subject, value) => subject.Text.Rect.SizeDelta = new(subject.Text.Rect.SizeDelta.X, value), 300, 60, 130, 2000),
            Of("AutoSize", (subject, value) => subject.Text.AutoSize = value, false, true),
            Of("MaxFontSize", (subject, value) => subject.Text.MaxFontSize = value, 72, 30, 50),
            Of("MinFontSize", (subject, value) => subject.Text.MinFontSize = value, 10, 24),
            Of("WordWrap", (subject, value) => subject.Text.WordWrap = value, true, false),
            Of("Horizontal", (subject, value) => subject.Text.HorizontalAlignment = value, HorizontalAlignment.Start, HorizontalAlignment.Center, HorizontalAlignment.Justify),
            Of("Vertical", (subject, value) => subject.Text.VerticalAlignment = value, VerticalAlignment.Top, VerticalAlignment.Bottom),
            Of("Padding", (subject, value) => subject.Text.Padding = value, default, new Vector4(10, 5, 20, 8)),
            Of("Font", (subject, value) => subject.Text.Font = value, TextHost.Regular, TextHost.Bold),
            Of("RenderMode", (subject, value) => subject.Text.RenderMode = value, GlyphoraRenderMode.SDF, GlyphoraRenderMode.MSDF),
            Of("Color", (subject, value) => subject.Text.Color = value, Color.White, Color.Black),
            Of("size.Size", (subject, value) => subject.size.Size = value, UnitValue.Absolute(24), UnitValue.Percent(150)),
            Of("spacing.Spacing", (subject, value) => subject.spacing.Spacing = value, UnitValue.Absolute(0.3f), UnitValue.Em(0.1f)),
            Of("lineHeight.HeightValue", (subject, value) => subject.lineHeight.HeightValue = value, default, UnitValue.Percent(200), UnitValue.Absolute(30)),
            Of("gaps.After", (subject, value) => subject.gaps.After = value, default, UnitValue.Absolute(15)),
            Of("indent.Indent", (subject, value) => subject.indent.Indent = value, UnitValue.Em(1), UnitValue.Percent(30)),
            Of("alpha.Alpha", (subject, value) => subject.alpha.Alpha = value, 0.5f, 0.8f),
            Of("color.Color", (subject, value) => subject.color.Color = value, new Color32(255, 255, 255), new Color32(9, 99, 199)),
            Of("bold.Weight", (subject, value) => subject.bold.Weight = value, 0, 900),
            Of("dots.Position", (subject, value) => subject.dots.Position = value, 1, 0.3f),
            Of("reveal.Front", (subject, value) => subject.reveal.Front = value, UnitValue.Percent(100), UnitValue.Percent(0), UnitValue.Absolute(3)),
            Of("reveal.Collapse", (subject, value) => subject.reveal.Collapse = value, false, true),
            Of("reveal.PerRange", (subject, value) => subject.reveal.PerRange = value, false, true),
            Of("wave.Phase", (subject, value) => subject.wave.Phase = value, 0.3f, 0.7f),
            Of("rolling.Roll", (subject, value) => subject.rolling.Roll = value, 0, 0.4f, 2),
            Of("curve.Height", (subject, value) => subject.curve.Height = value, 40, -10),
            Of("stroke.Width", (subject, value) => subject.stroke.Width = value, UnitValue.Em(0.12f), UnitValue.Absolute(3)),
            Of("ruby.Position", (subject, value) => subject.ruby.Position = value, RubyPosition.Over, RubyPosition.Under),
            Of("ruby.RubyScale", (subject, value) => subject.ruby.RubyScale = value, 0.5f, 0.8f),
            Of("list.MarkerPlacement", (subject, value) => subject.list.MarkerPlacement = value, ListMarkerPlacement.Inside, ListMarkerPlacement.Outside),
            Of("trim.OverEdge", (subject, value) => subject.trim.OverEdge = value, default, TextOverEdge.CapHeight),
            Of("words.Spacing", (subject, value) => subject.words.Spacing = value, UnitValue.Em(0.25f), UnitValue.Absolute(-3)),
            Of("cells.Width", (subject, value) => subject.cells.Width = value, default, UnitValue.Em(1)),
            Of("italic.Style", (subject, value) => subject.italic.Style = value,
                default, new ItalicStyle(ItalicMode.Synthetic, 40), new(ItalicMode.Synthetic, -20), new(ItalicMode.RealOnly)),
            Of("script.Mode", (subject, value) => subject.script.Mode = value, ScriptPositionModifier.Placement.Super, ScriptPositionModifier.Placement.Sub),
            Of("align.Align", (subject, value) => subject.align.Align = value, HorizontalAlignment.Start, HorizontalAlignment.Justify, HorizontalAlignment.Right),
            Of("align.Justify", (subject, value) => subject.align.Justify = value, TextJustify.Auto, TextJustify.InterCharacter, TextJustify.None),
            Of("align.LastLine", (subject, value) => subject.align.LastLine = value, LastLineAlignment.Auto, LastLineAlignment.Justify),
            Of("align.GlyphScalingMax", (subject, value) => subject.align.GlyphScalingMax = value, 100f, 110),
            Of("cut.FadeLength", (subject, value) => subject.cut.FadeLength = value, default, UnitValue.Em(2)),
            Of("cut.FadeOffset", (subject, value) => subject.cut.FadeOffset = value, default, UnitValue.Absolute(10)),
            Of("fill.Dilate", (subject, value) => subject.fill.Dilate = value, UnitValue.Em(0), UnitValue.Em(0.2f)),
            Of("fill.Tint", (subject, value) => subject.fill.Tint = value, new Color32(255, 255, 255), new Color32(9, 99, 199, 99)),
            Of("shadow.Offset", (subject, value) => subject.shadow.Offset = value, new UnitVector2(new(0.1f, -0.1f), UnitKind.Em), new UnitVector2(new(4, 4), UnitKind.Absolute)),
            Of("shadow.Spread", (subject, value) => subject.shadow.Spread = value, UnitValue.Em(0.1f), UnitValue.Em(0.5f)),
            Of("inner.Paint", (subject, value) => subject.inner.Paint = value, default, PaintRef.Named("teal")),
            Of("filter.Strength", (subject, value) => subject.filter.Strength = value, 1f, 0.2f, 0),
            Of("filter.Filter", (subject, value) => subject.filter.Filter = value ? new InvertFilter() : new GrayscaleFilter(), false, true),
            Of("order.Order", (subject, value) => subject.order.Order = value, PaintOrder.Glyph, PaintOrder.Layer),
            Of("order.Reverse", (subject, value) => subject.order.Reverse = value, false, true),
            Of("match.Target", (subject, value) => subject.match.Target = value, 0f, 0.8f),
            Of("features.Features", (subject, value) => subject.features.Features = value, "kern 0", "-liga"),
            Of("language.Language", (subject, value) => subject.language.Language = value, "en", "ar"),
            Of("axes.Weight", (subject, value) => subject.axes.Weight = value, UnitValue.Absolute(400), UnitValue.Absolute(700)),
            Of("direction.Direction", (subject, value) => subject.direction.Direction = value, TextDirection.Auto, TextDirection.RightToLeft, TextDirection.LeftToRight),
            Of("ruby.Align", (subject, value) => subject.ruby.Align = value, RubyAlign.SpaceAround, RubyAlign.Start),
            Of("list.Number", (subject, value) => subject.list.Number = value, -1, 7),
            Of("lineHeight.Leading", (subject, value) => subject.lineHeight.Leading = value,
                LeadingDistribution.HalfLeading, LeadingDistribution.LeadingAbove, LeadingDistribution.LeadingBelow),
            Of("lineHeight.Mode", (subject, value) => subject.lineHeight.Mode = value, LineHeightMode.Content, LineHeightMode.Scaled, LineHeightMode.Primary),
            Of("gaps.Before", (subject, value) => subject.gaps.Before = value, default, UnitValue.Em(-0.3f)),
            Of("trim.UnderEdge", (subject, value) => subject.trim.UnderEdge = value, default, TextUnderEdge.Baseline, TextUnderEdge.HalfLeading),
            Of<Rect?>("VisibleWindow", (subject, value) => subject.Text.VisibleWindow = value, null, new(-100, -60, 200, 120), new(-500, 0, 1000, 500)),
            Of("mark.GeometryMapping", (subject, value) => subject.mark.GeometryMapping = value, GeometryMapping.Range, GeometryMapping.Block, GeometryMapping.Glyph),
            Of("mark.CornerRadius", (subject, value) => subject.mark.CornerRadius = value, default, UnitValue.Em(0.3f)),
            Of("mark.Padding", (subject, value) => subject.mark.Padding = value, default, new UnitVector2(new(0.2f, 0.3f), UnitKind.Em)),
            Of("mark.Height", (subject, value) => subject.mark.Height = value, RangeHeight.LineBox, RangeHeight.Content, RangeHeight.LineAdvance),
            Of("mark.MergeThreshold", (subject, value) => subject.mark.MergeThreshold = value, default, UnitValue.Em(1)),
            Of("link.WhitespacePolicy", (subject, value) => subject.link.WhitespacePolicy = value, RangeWhitespacePolicy.Layout, RangeWhitespacePolicy.VisibleGlyphs),
            Of("selected", (subject, value) => subject.selected = value, (0, 0), (0, 999), (1, 5), (3, 20)),
            .. Enumerable.Range(0, 50).Select(style => Of($"off {style}", (subject, isOff) => subject.Text.Styles[style].Enabled = !isOff, false, true)),
        ];

        /// <summary>
        /// Hides the type of the values behind an index, so that knobs of all types fit in one
        /// array. For MaxFontSize, with 72, 30 and 50, Choices is 3 and Set with 2 assigns 50.
        /// </summary>
        static Knob Of<T>(string name, Action<Subject, T> set, params T[] choices) => new(name, choices.Length, (subject, choice) => set(subject, choices[choice]));

        /// <summary>A style that the text doesn't have asks for a new picture of the same layout.</summary>
        public void Touch() => unused.Roll++;

        public void Take(State state)
        {
            // Sets all knobs, also those that didn't change, so the settings depend on the state
            // alone and not on the states before it. A State therefore needs one entry for each
            // knob. The selection is only remembered here and takes effect in Select.
            for (var i = 0; i < Knobs.Length; i++) Knobs[i].Set(this, state.Knobs[i]);
            Text.Text = state.Markup;
        }

        /// <summary>Once the text is laid out.</summary>
        public void Select() => selectable.SetSelection(selected.From, selected.To);

        /// <summary>The corners of what is drawn and seen, in its order, and of what can be hit.</summary>
        public List<(Vector3 Place, Color32 Color)> Drawn
        {
            get
            {
                List<(Vector3 Place, Color32 Color)> corners = [];
                // Culled surfaces are left out, since they may still hold a mesh that isn't shown.
                var decorations = Text.Node!.FindAllBelow<RangeDecorationGraphic>().Select(surface => surface.CanvasRenderer).Where(renderer => !renderer.Cull);
                foreach (var mesh in Text.CanvasRenderers.Concat(decorations).Select(renderer => renderer.Mesh))
                {
                    var vertices = mesh.GetVertices();
                    // Goes by the indices and not the vertices, so that what is compared is the
                    // triangles as they are drawn, three corners each, however the vertices are
                    // shared or stored.
                    for (var i = 0; i < mesh.IndexCount; i++)
                    {
                        // A vertex begins with its place, three floats or 12 bytes, and its color
                        // comes right after, hence the 12. The stride comes from the mesh's
                        // layout, so what follows in a vertex is skipped.
                        var vertex = vertices[(mesh.Layout.Stride() * mesh.GetIndex(i))..];
                        corners.Add((MemoryMarshal.Read<Vector3>(vertex), MemoryMarshal.Read<Color32>(vertex[12..])));
                    }
                }
                var hits = new List<RangeEntityDiagnostic>();
                if (GlyphoraInteractions.TryGet(Text, out var interactions)) interactions.AppendDiagnostics(hits);
                // Three corners fix an upright rectangle and keep the list in groups of three, as
                // the Chunk(3) below needs. A hit area has no color, so it gets the default one on
                // both sides of the comparison.
                foreach (var area in hits.SelectMany(hit => hit.HitFragments))
                    foreach (var corner in (ReadOnlySpan<Vector2>)[area.Position, new(area.XMin, area.YMax), new(area.XMax, area.YMax)])
                        corners.Add((new(corner, 0), default));
                // Where something ends that reaches out of the window isn't seen.
                return Text.VisibleWindow is { } seen
                    ? [.. corners.Chunk(3).Where(triangle => IsWithin(seen, triangle)).SelectMany(triangle => triangle).Select(corner => (Clamp(seen, corner.Place), corner.Color))]
                    : corners;

                // Moves a corner outside the window to its edge: with XMax at 100, corners at 130
                // and at 170 both count as 100 and so don't differ.
                static Vector3 Clamp(Rect seen, Vector3 place) => new(Math.Clamp(place.X, seen.XMin, seen.XMax), Math.Clamp(place.Y, seen.YMin, seen.YMax), place.Z);

                // Tests the box around the triangle, not its exact shape. One that only touches an
                // edge is left out, since it would be clamped to a line without area.
                static bool IsWithin(Rect seen, (Vector3 Place, Color32)[] triangle) =>
                    triangle.Min(corner => corner.Place.X) < seen.XMax && triangle.Max(corner => corner.Place.X) > seen.XMin
                    && triangle.Min(corner => corner.Place.Y) < seen.YMax && triangle.Max(corner => corner.Place.Y) > seen.YMin;
            }
        }
    }
}
