/*
 * Plays random edits in real fields and compares each result with a simple model of the page. A
 * Kind says which markup a field knows, Choose draws the deeds from a seeded Random, and
 * Player.Play does them one after another, reading the field back into a Page after each. Play
 * also checks that the text survives saving, is shown alike elsewhere, and comes back through undo
 * and redo. When it finds a difference, FindShortest drops lines and deeds as long as the play
 * still fails, and what remains is reported. A second test replays such short cases with the same
 * players.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using Zarnock.Engine;

namespace Halvane.Tests.Editor;

/// <summary>The laws of an editor, which the README of Glyphora tells, for any text, any styles of a field and any edit.</summary>
/// <remarks>
/// Random deeds are done in a field, and on a <see cref="Page"/>, which knows only what they mean. What differs is printed with the fewest deeds that lead there.
/// EDITOR_SEED=7 begins with other ones, and EDITOR_STEPS=100000 tries that many.
/// </remarks>
public sealed partial class EditorLawsTests : EditorFixture
{
    /// <summary>
    /// Group 1 holds the indent and group 2 the number: "   2. c" gives three spaces and 2.
    /// CountsOn makes a level of the former.
    /// </summary>
    [GeneratedRegex(@"^( *)(\d+)\. ")] private static partial Regex NumberedItem { get; }

    /// <summary>
    /// Deeds for each seed. The number of steps is divided by it, so the default of 4000 gives 333
    /// seeds.
    /// </summary>
    const int SessionLength = 12;

    static readonly string[] Words = ["x", "sea", " ", "two words", "e\u0301", "😀", "5 < 6", "a, b", "(!)", "\\o/", "[", "x]"];

    /// <summary>
    /// Text that is markup or can complete it together with what stands around it. It is typed by
    /// the deed "type odd", for which Play has its own expectation and skips the check of numbers.
    /// </summary>
    static readonly string[] OddWords =
        ["<b>", "</b>x", "*a*", "2*3", "~~", "**b**", "- ", "# ", "\\", "<u>x</u>", "5%", "&", "{", "`", "`x`", "$", "$x$", "https://x.org"];

    /// <summary>A kind of field.</summary>
    /// <param name="Lines">What may stand in it.</param>
    /// <param name="Styles">What its words can look like.</param>
    /// <param name="Loose">Those that a comma can't have alone, as they are written with markers. So is what is struck out, in all of them.</param>
    /// <param name="CreateRules">What it knows beside the tags.</param>
    sealed record Kind(string[] Lines, string[] Styles, string[] Loose, Func<(ParseRule Rule, BaseModifier Modifier)[]> CreateRules)
    {
        /// <summary>It reads everything, and writes tags wherever there is one. What looks like an address is a link where it is shown, without a style.</summary>
        public bool KnowsAll { get; init; }
    }

    /// <summary>
    /// The order is part of the tests: a seed picks its kind by remainder, and the recorded cases
    /// name theirs by index. Add a new kind at the end, or those cases run in the wrong field. The
    /// rules come from a function, so each field gets objects of its own.
    /// </summary>
    static Kind[] Kinds =>
    [
        new(
            ["", "the old ferry", "a <b>bold</b> word", "<i>all slanted</i>", "<b>one <color=red>red</color></b> end", "no ~~more~~ of it", "<u>x</u>y", "a <b>b <i>c</b> d</i>"],
            ["bold", "italic", "underline", "strikethrough", "color red", "color blue"], [], static () => []),
        new(
            ["", "the old ferry", "a **bold** word", "<i>all slanted</i>", "**one <color=red>red</color>** end", "**x**y", @"2 \* 3 \= 6"],
            ["bold", "italic", "underline", "color red", "color blue"], ["bold"],
            static () => [(new MarkdownWrapRule(), new BoldModifier())]),
        new(
            ["", "the old ferry", "- tea", "- <b>bread</b>", "- ", "# A *title*", "# <b>Two</b>", "a word", @"2 \= 3"],
            ["bold", "italic", "underline", "color red", "color blue"], ["italic"],
            static () =>
            [
                (new HeadingRule("# "), new SizeModifier()), (new MarkdownListParseRule(), new ListModifier()), (new MarkdownWrapRule { Marker = "*" }, new ItalicModifier()),
            ]),
        new(
            ["", "the old ferry", "run `make all` first", "<u>`x*y` or</u> z"],
            ["bold", "italic", "underline", "color red"], [],
            static () => [(new CodeSpanRule(), new HighlightModifier())]),
        new(
            ["", "the old ferry", "[home](x.org) page", "to <b>[the](x.org) sea</b>", "<color=red>[red](y.org)</color>"],
            ["bold", "italic", "underline", "color red", "link y.org", "link z.org"], [], static () => [(new MarkdownLinkParseRule(), new LinkModifier())]),
        new(
            [
                "", "the old ferry", "\\begin{tabular}{ll}Tea&2\\\\<b>Milk</b>&1\\end{tabular}",
                "\\begin{tabular}{|l|l|}\\hline a & <i>b</i> \\\\ \\hline & c \\\\ \\hline\\end{tabular}",
                "a <b>bold</b> word", "\\begin{tabular}{ll}x&y\\end{tabular}", "R&D 10% {a} b\\c",
            ],
            ["bold", "italic", "underline", "color red"], [], static () => [(new TabularParseRule(), new TableModifier())]),
        new(
            [
                "", "the old ferry", "a <b>bold</b> <i>word</i>", "so $x^2$ it is", "a\\[a+b\\]b", "see https://x.org/a now", "run `make all` first", "[home](x.org) page",
                "- tea", "# <b>Two</b>", "\\begin{tabular}{ll}Tea&2\\\\Milk&1\\end{tabular}",
            ],
            ["bold", "italic", "underline", "color red", "link y.org"], ["bold", "italic"], static () =>
            [
                (new MarkdownWrapRule(), new BoldModifier()), (new MarkdownWrapRule { Marker = "*" }, new ItalicModifier()),
                (new MathParseRule { Delimiters = MathDelimiters.LatexInline }, new EmptyModifier()),
                (new MathParseRule { Delimiters = MathDelimiters.LatexDisplay }, new EmptyModifier()),
                (new MarkdownLinkParseRule(), new LinkModifier()), (new RawUrlParseRule(), new LinkModifier()), (new CodeSpanRule(), new HighlightModifier()),
                (new MarkdownListParseRule(), new ListModifier()), (new HeadingRule("# "), new SizeModifier()), (new TabularParseRule(), new TableModifier()),
            ]) { KnowsAll = true },
        new(
            ["", "the old ferry", "1. tea\n2. <b>milk</b>", "1. a\n   1. b\n   2. c\n2. d", "1. "],
            ["bold", "italic", "underline", "color red"], [], static () => [(new MarkdownListParseRule(), new ListModifier())]),
    ];

    [Fact]
    public void WhateverIsDoneInAFieldIsWhatItMeans()
    {
        // Two fields for each kind: one in which the deeds are done, and one that reads back what
        // was saved. They are used again for many seeds, as Play sets the text anew.
        var players = Kinds.Select(kind => new Player(kind, AddKind(kind), AddKind(kind), host.Texts.Messages)).ToArray();
        Step();
        var steps = int.Parse(Environment.GetEnvironmentVariable("EDITOR_STEPS") ?? "4000");
        var first = int.Parse(Environment.GetEnvironmentVariable("EDITOR_SEED") ?? "1");
        var faults = new List<string>();
        // With the defaults, seeds 1 to 333 are played. The loop stops early at five faults, since
        // each one is played many more times to shorten it.
        for (var seed = first; seed < first + steps / SessionLength && faults.Count < 5; seed++)
        {
            // The seed alone decides the kind, the lines and the deeds, so a reported seed can be
            // repeated. With eight kinds, seed 1 plays kind 1 and seed 8 kind 0.
            var (random, player) = (new Random(seed), players[seed % players.Length]);
            // One to three lines, which may repeat. Any change to the number or order of draws,
            // here or in Choose, gives each seed another meaning.
            var (lines, deeds) = (random.GetItems(player.Kind.Lines, random.Next(1, 4)), new List<Deed>());
            for (var i = 0; i < SessionLength; i++) deeds.Add(Choose(random, player.Kind));
            // FindShortest removes items from the lists that it gets, so the lines are handed over
            // as a list of their own.
            if (player.Play(lines, deeds) is not null) faults.Add($"seed {seed}: {player.FindShortest([.. lines], deeds)}");
        }
        if (faults.Count > 0) Assert.Fail(string.Join("\n\n", faults));
    }

    /// <summary>What random deeds have found, with the fewest that led there.</summary>
    [Fact]
    public void WhatWasFoundOnceStaysRight()
    {
        var players = Kinds.Select(kind => new Player(kind, AddKind(kind), AddKind(kind), host.Texts.Messages)).ToArray();
        Step();
        // Each row has the index of its kind, the lines to begin with and the deeds. A new row can
        // be taken from the shortened output of the random test.
        foreach (var (kind, lines, deeds) in (IEnumerable<(int, string[], Deed[])>)
        [
            (0, ["no ~~more~~ of it"], [new("type", 2, 6, "\\o/")]),
            (0, ["no ~~more~~ of it"], [new("type", 3, 7, "(x)")]),
            (1, ["**one <color=red>red</color>** end"], [new("put on", 0, 2, "color blue"), new("copy", 0, 8, Place: 1), new("backspace", 10, 10)]),
            (2, ["a word", "- <b>bread</b>"], [new("type", 11, 16, "two words")]),
            (2, ["# <b>Two</b>", "- "], [new("copy", 3, 13, Place: 13)]),
            (2, ["", "- <b>bread</b>", "the old ferry"], [new("put on", 13, 18, "underline"), new("delete", 7, 14)]),
            (2, ["- tea", "a word"], [new("backspace", 5, 5)]),
            (2, ["- tea", "- <b>bread</b>"], [new("copy", 3, 9, "markdown", 9)]),
            (2, ["- tea", "- <b>bread</b>"], [new("put on", 0, 6, "bold"), new("copy", 1, 9, "html", 9)]),
            (6, [@"# Two\- "], [new("no markup", 0, 0), new("enter", 3, 3)]),
            (2, ["a <b>word</b>", @"\- tea"], [new("no markup", 0, 0), new("copy", 2, 11, "markdown")]),
            (4, ["<color=red>[red](y.org)</color>", "to <b>[the](x.org) sea</b>"], [new("put on", 8, 13, "bold"), new("delete", 0, 10)]),
            (5, [@"\begin{tabular}{ll}x&y\end{tabular}", "the old ferry"], [new("type", 0, 3, "sea")]),
            (5, [@"\begin{tabular}{ll}Tea&2\\<b>Milk</b>&1\end{tabular}", "the old ferry"], [new("type", 4, 9, "(!)"), new("delete", 10, 17)]),
            (5, ["sea", @"\begin{tabular}{ll}x&y\end{tabular}", @"\begin{tabular}{ll}a&b\end{tabular}"], [new("copy", 1, 10, Place: 1)]),
            (0, ["a <b>bold</b> word"], [new("copy", 3, 9, Place: 4, Over: 4)]),
            (2, ["2 \\= 3", "# A *title*"], [new("copy", 6, 12, Place: 2, Over: 7)]),
            (5, [@"\begin{tabular}{ll}x&y\end{tabular}", "0% of it"], [new("delete", 4, 5)]),
            (5, [@"\begin{tabular}{ll}Tea&2\\Milk&1\end{tabular}", @"\begin{tabular}{ll}Tea&2\\Milk&1\end{tabular}"], [new("copy", 0, 5, "html", 11, Over: 8)]),
            (5, [@"\begin{tabular}{ll}Tea&2\end{tabular}", "the old ferry"], [new("copy", 0, 5, Place: 14), new("cut", 15, 16)]),
            (7, ["", "1. tea\n2. <b>milk</b>"], [new("type", 0, 5, "x")]),
            (7, ["1. a\n   1. b\n   2. c\n2. d", "the old ferry", "1. a\n   1. b\n   2. c\n2. d"], [new("delete", 4, 11), new("shift tab", 18, 24), new("shift tab", 3, 3)]),
            (
                6, ["# <b>Two</b>", "\\begin{tabular}{ll}Tea&2\\\\Milk&1\\end{tabular}", "the old ferry"],
                [new("type odd", 37, 37, "$"), new("copy", 25, 35, Place: 5), new("type", 8, 19, "5 < 6")]),
            (0, ["the old ferry"], [new("put on", 0, 7, "bold"), new("put on", 4, 13, "strikethrough"), new("copy", 0, 12, "markdown", 13)]),
            (2, ["2 \\= 3", "- "], [new("type odd", 9, 9, "2*3"), new("type", 9, 9, " "), new("undo", 0, 0), new("no markup", 0, 0), new("copy", 1, 9, Place: 7)]),
            (4, ["to <b>[the](x.org) sea</b>"], [new("take off", 4, 5, "bold"), new("backspace", 5, 5)]),
            (6, ["run `make all` first", "# <b>Two</b>"], [new("copy", 15, 22, Place: 6)]),
            (6, ["[home](x.org) or <link=y.org>away</link>"], [new("type", 2, 10, "two words")]),
            (6, ["[home](x.org) page"], [new("put on", 0, 7, "link y.org")]),
            (6, ["`home` or [away](x.org)"], [new("type", 2, 10, "x")]),
            (6, ["run `make all` first", "\\begin{tabular}{ll}Tea&2\\\\Milk&1\\end{tabular}"], [new("copy", 18, 28, Place: 6)]),
            (6, ["a\\[a+b\\]b"], [new("copy", 0, 2, Place: 5), new("backspace", 6, 6)]),
            (6, ["a\\[a+b\\]b"], [new("type", 3, 3, "\\o/")]),
            (6, ["a\\[a+b\\]"], [new("type", 3, 3, "\\o/"), new("delete", 5, 7)]),
            (5, ["sea", "xy", @"\begin{tabular}{ll}x&y\end{tabular}"], [new("delete", 5, 7), new("put on", 0, 4, "color red"), new("type", 4, 5, " ")]),
            (
                0, ["the old ferry", "<i>all slanted</i>"],
                [new("put on", 0, 7, "bold"), new("put on", 4, 13, "italic"), new("delete", 13, 14), new("copy", 0, 16, "markdown", Place: 30)]),
            (4, ["[home](x.org) page"], [new("type odd", 0, 0, "<b>"), new("type odd", 3, 3, "</b>x"), new("undo", 0, 0)]),
            (6, ["a\\[a+b\\]b", "[home](x.org) page"], [new("type", 3, 8, "\\o/")]),
            (6, ["\\begin{tabular}{ll}Tea&2\\\\Milk&1\\end{tabular}", "a\\[a+b\\]b"], [new("type odd", 14, 14, "\\"), new("copy", 6, 8, "plain", Place: 1, Over: 7)]),
            (6, ["a <b>bold</b> <i>word</i>"], [new("put on", 0, 10, "color red"), new("copy", 4, 11, "markdown", Place: 11)]),
            (
                2, ["# A *title*"],
                [new("type odd", 7, 7, "<u>x</u>"), new("undo", 0, 0), new("copy", 9, 10, "plain", Place: 14), new("no markup", 0, 0), new("enter", 15, 15)]),
            (6, ["sea", "- tea", "- tea"], [new("put on", 6, 12, "link y.org"), new("copy", 2, 9, "markdown", 36)]),
            (7, ["1. ", "2. a\n   1. b\n     1. c\n3. d"], [new("copy", 0, 6, "markdown", 20)]),
            (7, ["1. a\n   1. b\n2. c", "1. "], [new("tab", 6, 6), new("type", 6, 6, "sea"), new("copy", 2, 9, "html", 9)]),
            (
                5, ["sea", "\\begin{tabular}{ll}a&b\\end{tabular}", "\\begin{tabular}{ll}c&d\\end{tabular}"],
                [new("copy", 8, 11, Place: 7, Over: 3)]),
            (
                6, ["\\begin{tabular}{ll}Tea&2\\\\Milk&1\\end{tabular}", "\\begin{tabular}{ll}Tea&2\\\\Milk&https://**b**\\end{tabular}"],
                [new("delete", 26, 31), new("type", 5, 5, "(!)")]),
            (4, ["sea", "<color=red>[red](y.org)</color>x]"], [new("put on", 2, 9, "link y.org"), new("type", 6, 6, "[")]),
            (6, ["- tea\\begin{tabular}{l}x\\end{tabular}"], [new("enter", 5, 5)]),
            (4, ["o[y", "to it"], [new("put on", 0, 7, "link y.org"), new("type", 6, 6, "x]")]),
            (4, ["sea"], [new("type odd", 3, 3, "<b>"), new("type odd", 6, 6, "</b>x"), new("put on", 2, 4, "link y.org")]),
            (6, ["\\[a+b\\]b \\o/"], [new("delete", 2, 3)]),
            (6, ["\\begin{tabular}{l}x\\end{tabular}", "- a <b>bol", "d</b> <i>word</i>"], [new("backspace", 9, 9)]),
            (5, ["fe~~r\\begin{tabular}{ll}x&y~~\\end{tabular}"], [new("type", 4, 4, "😀")]),
            (5, ["\\begin{tabular}{ll}Tea {}&2\\end{tabular}"], [new("copy", 0, 6, "html", 6)]),
            (6, ["r<i>e</i>d", "", "the sea"], [new("type odd", 2, 2, "$"), new("copy", 0, 4, Place: 10), new("type", 4, 4, "\\o/")]),
            (6, ["a <b>bold</b> <i>word</i>"], [new("put on", 4, 10, "link y.org"), new("copy", 3, 12, "markdown", 24)]),
            (
                6, ["\\begin{tabular}{ll}Tea&2\\\\Milk&1\\end{tabular}"],
                [new("tab", 12, 12), new("type odd", 14, 14, "~~"), new("tab", 16, 16), new("copy", 14, 16, Place: 18), new("type", 16, 16, "sea")]),
            (6, ["\\[a+b\\]"], [new("type odd", 2, 2, "**b**"), new("type", 2, 3, " ")]),
            (6, ["\\begin{tabular}{ll}a&[b\\\\c&d]\\end{tabular}"], [new("type", 9, 9, "(!)")]),
            (4, ["sea [told ferry](x.org)"], [new("put on", 10, 12, "color red"), new("type", 2, 9, "["), new("type", 7, 7, "x]")]),
            (7, ["<b>1</b>. ~~ x~~"], [new("no markup", 0, 0), new("delete", 5, 6)]),
        ]) Assert.Null(players[kind].Play(lines, deeds));
    }

    /// <summary>
    /// Inserting at 0 puts the rules of a kind before the tags, so kind 1 writes bold with "**"
    /// rather than &lt;b&gt;; several rules end up in reverse order. The kind that knows everything
    /// gets its rules behind the tags, in the order given, and so writes tags.
    /// </summary>
    GlyphoraEditable AddKind(Kind kind)
    {
        var added = Add();
        var styles = added.TextComponent!.Styles;
        // Of two ways to write a style, the first is taken.
        foreach (var (rule, modifier) in kind.CreateRules()) styles.Insert(kind.KnowsAll ? styles.Count : 0, Style.FromSource(rule, modifier));
        return added;
    }

    static Deed Choose(Random random, Kind kind)
    {
        // The start is 0 to 39 whatever the length of the text, so it can lie behind the end. One
        // length in three is 0, the others are 1 to 11.
        var (start, length) = (random.Next(40), random.Next(3) == 0 ? 0 : random.Next(1, 12));
        // Plain typing is the default arm and so gets two of the eleven numbers, 8 and 10.
        // Arguments are evaluated from left to right, which keeps the draws of a deed in a fixed
        // order.
        return random.Next(11) switch
        {
            0 => new("delete", start, start + length),
            1 => new(random.GetItems(["backspace", "enter", "no markup"], 1)[0], start, start),
            9 => new(random.GetItems(["tab", "shift tab"], 1)[0], start, random.Next(2) == 0 ? start : start + length),
            2 => new("put on", start, start + length, random.GetItems(kind.Styles, 1)[0]),
            3 => new("take off", start, start + length, random.GetItems(kind.Styles, 1)[0]),
            4 => new(
                random.Next(4) == 0 ? "cut" : "copy", start, start + length, random.GetItems(["", "", "html", "markdown", "plain"], 1)[0],
                random.Next(40), random.Next(2) == 0 ? 0 : random.Next(12)),
            5 => new("undo", 0, 0),
            6 => new("redo", 0, 0),
            7 => new("type odd", start, random.Next(2) == 0 ? start : start + length, random.GetItems(OddWords, 1)[0]),
            _ => new("type", start, random.Next(2) == 0 ? start : start + length, random.GetItems(Words, 1)[0]),
        };
    }

    /// <param name="Kind">What the fields know.</param>
    /// <param name="Field">Where the deeds are done.</param>
    /// <param name="Reader">Another field, which shows what is saved.</param>
    /// <param name="Messages">What is logged meanwhile.</param>
    sealed record Player(Kind Kind, GlyphoraEditable Field, GlyphoraEditable Reader, List<LogEntry> Messages)
    {
        /// <returns>What went wrong; null for nothing.</returns>
        public string? Play(IEnumerable<string> lines, IEnumerable<Deed> deeds)
        {
            // The course of the play so far: each deed with the page and the markup that followed.
            // Every fault that is returned begins with it.
            var said = new StringBuilder();
            // Messages of an earlier play must not count as a fault of this one.
            Messages.Clear();
            try
            {
                (Field.Text, Field.TypingMarkup) = (string.Join('\n', lines), TypingMarkupPolicy.Parse);
                // The beginning is kept both as a description and as exact markup, because undoing
                // has to restore both.
                var (beginning, markup, page) = (Describe(Read(Field)), Field.Text, Read(Field));
                // True for the kind of field that has "1. " among its lines; for the others,
                // numbers aren't checked.
                var isCounted = Kind.Lines.Contains("1. ");
                said.AppendLine(beginning);
                foreach (var deed in deeds)
                {
                    said.AppendLine().AppendLine(deed.ToString());
                    // Once false, this stays false for the rest of the play: a deed can't be
                    // blamed for numbers that were already out of order before it.
                    isCounted &= CountsOn(Field.Text) && !page.HasLineOfItem;
                    // Read before the deed, as the policy in force at that moment decides how the
                    // typed text is taken.
                    var readsMarkup = Kind.KnowsAll && Field.TypingMarkup is TypingMarkupPolicy.Parse;
                    // Does the deed in the field and returns the page that it should lead to. Null
                    // means that no page is foretold, and then the comparison below is left out
                    // while the other checks still run.
                    var expected = deed.Do(Field, page);
                    // Here page is still the one from before the deed. Odd text typed at a bare
                    // caret may turn into markup, so the model has to read it as such; the start
                    // is limited to the length because it was drawn without looking at the text.
                    if (readsMarkup && deed.Name == "type odd" && deed.Start == deed.End) expected = page.TypeMarkup(Math.Min(deed.Start, page.Length), deed.Text);
                    // Which line ends a table shares with a heading or a formula is for the editor to say.
                    if (Kind.KnowsAll && page.HasTable || expected?.HasMarkersInWord(Kind.Loose) == true) expected = null;
                    var before = page;
                    page = Read(Field);
                    said.AppendLine(Describe(page)).AppendLine(Field.Text);
                    // Any message that is logged during the play is a fault, even if the page is
                    // right.
                    if (Messages is [var message, ..]) return $"{said}\nIt logs {message.Message}";
                    if (expected is not null && Describe(expected) != Describe(page)) return $"{said}\nIt should be\n{Describe(expected)}";
                    // Pasting, cutting and odd text may bring in or break up numbers, so after
                    // them the order isn't demanded.
                    if (isCounted && deed.Name is not ("copy" or "cut" or "type odd") && !CountsOn(Field.Text)) return $"{said}\nIts numbers don't count on";
                    // The pattern doesn't match null, so a deed that names no touched range skips
                    // this. Otherwise the lines outside the range have to be as they were.
                    if (deed.FindTouched(before) is var (start, behind) && !page.KeepsLinesOf(before, start, behind)) return $"{said}\nIt changes other lines";
                    // Saving and loading: the second field reads the markup from scratch and has
                    // to arrive at the same page.
                    Reader.Text = Field.Text;
                    if (Describe(Saved(Read(Reader))) is var saved && saved != Describe(Saved(page))) return $"{said}\nIt is saved as\n{saved}";
                    // Imports the same markup without a field, as for a text that is merely shown,
                    // and compares it with what the second field has read.
                    if (Describe(Saved(ReadShown())) is var shown && shown != saved) return $"{said}\nElsewhere, it is shown as\n{shown}";
                }
                while (Field.CanRedo) Field.Redo();
                // Everything undone by the deeds has been redone by now, so this is the far end of
                // the history. The redoing below has to arrive here again.
                var end = Describe(Read(Field));
                while (Field.CanUndo) Field.Undo();
                // Undoing to the very start relies on the history having begun with the text that
                // was set at the top of this play.
                if (Describe(Read(Field)) is var undone && undone != beginning) return $"{said}\nUndone, it is\n{undone}";
                // Stricter than the comparison of pages, as the same look can be written in more
                // than one way, such as "**" and <b>.
                if (Field.Text != markup) return $"{said}\nUndone, it is written\n{Field.Text}";
                while (Field.CanRedo) Field.Redo();
                return Describe(Read(Field)) is var redone && redone != end ? $"{said}\nRedone, it is\n{redone}" : null;
            }
            catch (Exception error)
            {
                // An exception is a fault like any other, so FindShortest can shorten the deeds
                // that lead to it.
                return $"{said}\n{error}";
            }
        }

        /// <summary>Each item with a number has the next one, also behind other text, or begins a list. Two lists that meet stay two.</summary>
        static bool CountsOn(string markup)
        {
            // The last number of each level. In "1. a", "   1. b", "   2. c", "2. d" the levels
            // are 0, 1, 1, 0: the 2 of "c" follows the 1 of "b", and "2. d" follows "1. a", so the
            // numbers count on.
            var last = new Dictionary<int, int>();
            foreach (var line in markup.Split('\n'))
            {
                // Lines without a number are passed over and leave the count alone, so "1. tea",
                // "word", "2. milk" is in order.
                if (NumberedItem.Match(line) is not { Success: true } item) continue;
                var (level, number) = (item.Groups[1].Length / 2, int.Parse(item.Groups[2].ValueSpan));
                // An item ends the deeper lists before it, so the next deeper item has to begin
                // with 1 again.
                foreach (var deeper in last.Keys.Where(other => other > level).ToArray()) last.Remove(deeper);
                // A level without an entry counts as 0, which leaves 1 as the only number that can
                // begin a list.
                if (number != 1 && number != last.GetValueOrDefault(level) + 1) return false;
                last[level] = number;
            }
            return true;
        }

        /// <summary>
        /// Both sides of every comparison go through here, so they are described with the same
        /// loose styles.
        /// </summary>
        string Describe(Page page) => page.Describe([.. Kind.Loose, "strikethrough"]);

        /// <summary>
        /// A bare address becomes a link when it is read for showing, so for the kind that knows
        /// everything, links are taken out of both sides. For the other kinds they count.
        /// </summary>
        Page Saved(Page page) => Kind.KnowsAll ? page.Without("link") : page;

        /// <summary>
        /// Uses the parser of the second field on the markup of the first. The annotations are
        /// sorted because Read goes through them in order and has to meet the beginning of a table
        /// before its end.
        /// </summary>
        Page ReadShown()
        {
            var annotations = new List<SourceAnnotation>();
            var text = AttributedDocumentMarkup.ImportShown(Reader.Parser!, Field.Text, annotations);
            annotations.Sort(SourceAnnotation.CompareAnnotations);
            return Read(text, CollectionsMarshal.AsSpan(annotations));
        }

        /// <summary>Leaves out what isn't needed.</summary>
        public string FindShortest(List<string> lines, List<Deed> deeds)
        {
            // Lines are tried only when no single deed can be left out any more, and each success
            // starts over with the deeds. In the end no single item can go, though a smaller set
            // might exist. The lists must fail when they come in, as the result is taken to be
            // non-null.
            while (LeaveOut(deeds) || LeaveOut(lines)) { }
            return Play(lines, deeds)!;

            // The list is one of the two that Play is given, so removing an item changes the next
            // play directly.
            bool LeaveOut<T>(List<T> all)
            {
                for (var i = 0; i < all.Count; i++)
                {
                    var one = all[i];
                    all.RemoveAt(i);
                    if (Play(lines, deeds) is not null) return true;
                    // Put back at its old place before the next one is tried, because the order of
                    // deeds and lines matters.
                    all.Insert(i, one);
                }
                return false;
            }
        }
    }

    static Page Read(GlyphoraEditable field) => Read(field.VisibleText, field.Document.Annotations);

    static Page Read(string text, ReadOnlySpan<SourceAnnotation> annotations)
    {
        // One sign for each code point, and an empty one behind them: "sea" gives four. The extra
        // sign gives the last line an end that can carry its marker, and annotations at the very
        // end of the text an index.
        var signs = text.EnumerateRunes().Select(static letter => new Sign(letter.ToString(), [], [])).Append(new("", [], [])).ToArray();
        var table = 0;
        foreach (var one in annotations)
        {
            if (one.IsOfTable && one.start < one.end && one.replacement is "\n" or "\u2028" or "\u2029")
                signs[one.start] = signs[one.start] with { Text = one.prefix == "" ? "\n" : one.replacement != "\u2029" ? " / " : one.prefix!.Contains('&') ? " & " : @" \\ " };
            // Remembered until the end of the table comes by, which relies on the order of the
            // annotations.
            if (one.TableMarkup?.StartsWith(@"\begin{tab") == true) table = one.start;
            // Goes over the table and on until a line end has been passed, so the last cell is
            // marked as well. Line ends get the marker of a cell, and other signs an empty one.
            // The check of the previous sign isn't reached for index 0, as the first condition
            // already holds there.
            if (one.TableMarkup?.StartsWith(@"\end{tab") == true)
                for (var i = table; i <= one.start || !signs[i - 1].EndsLine; i++) signs[i] = signs[i] with { Marker = signs[i].EndsLine ? Sign.Cell : "" };
            // Brings the ways to write a formula to one form, so a prefix of \(x^2\) and one of
            // $x^2$ compare as equal.
            if (one.IsObject) signs[one.start] = signs[one.start] with { Text = one.prefix!.TrimStart().TrimEnd('\\', ' ', '\t').Replace(@"\(", "$").Replace(@"\)", "$") };
            if (!one.IsStyle) continue;
            if (one.BeginsLine)
            {
                // The marker of a line is kept on the sign that ends it, not on its first letter,
                // so an empty item has a place for it too.
                var end = Array.FindIndex(signs, one.start, static sign => sign.EndsLine);
                // The number itself is dropped and every numbered item is "1. " at its level, as
                // the model doesn't count; CountsOn checks the numbers. Other line styles, such as
                // headings, keep their prefix.
                var marker = one.sourceRule is MarkdownListParseRule
                    ? Sign.AtLevel(MarkdownListParseRule.NumberOf(one.parameter) is null ? "- " : "1. ", MarkdownListParseRule.LevelOf(one.parameter)) : one.prefix!;
                signs[end] = signs[end] with { Marker = marker };
                while (++end < one.end) signs[end = Array.FindIndex(signs, end, static sign => sign.EndsLine)] = signs[end] with { Marker = Sign.GoesOn };
                // A line style shows as a marker alone and isn't added to the styles of the
                // letters.
                continue;
            }
            // Builds the names that the kinds use: a ColorModifier with "red" becomes "color red",
            // and a BoldModifier without a parameter "bold".
            var name = one.modifier!.GetType().Name.Replace("Modifier", "").ToLowerInvariant() + (one.EffectiveParameter is { Length: > 0 } parameter ? " " + parameter : "");
            // Has to come before the loop below, which adds the name to the same sign. Two links
            // to one address that touch thus stay two, since the second is recorded as begun,
            // while a style nested in its equal is not.
            if (one.start < one.end && !signs[one.start].Styles.Contains(name)) signs[one.start] = signs[one.start] with { Begun = [.. signs[one.start].Begun!, name] };
            for (var i = one.start; i < one.end; i++) signs[i] = signs[i] with { Styles = [.. signs[i].Styles, name] };
        }
        return new(signs);
    }
}
