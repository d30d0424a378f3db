/*
 * Turns a command and its arguments into nodes, once ParseAtom has read the command's token.
 * ParseCommand picks the branch by name, and a name that it does not list goes on to ParseSymbol
 * and the symbol table. Arguments that are formulas recurse through ParseRequiredGroup or
 * ParseExpression, while names, plain text and lengths are taken from the source by ReadRawGroup.
 * All methods move the same tokenizer, so they must read in the order in which the arguments are
 * written. Bad input throws, which ends the whole parse.
 */
using System.Globalization;

namespace Halvane;

// What begins with a backslash.
ref partial struct MathParser
{
    const int SetMinus = '∖', Divides = '∣', ParallelTo = '∥';

    /// <summary>
    /// The names listed here win over the symbol table, which is asked only in the last branch.
    /// </summary>
    int ParseCommand(MathToken token) => CommandName(token) switch
    {
        "frac" => ParseFraction(),
        "dfrac" or "cfrac" => WrapInStyle(ParseFraction(), MathStyle.Display),
        "tfrac" => WrapInStyle(ParseFraction(), MathStyle.Text),
        "binom" => ParseBinom(),
        "dbinom" => WrapInStyle(ParseBinom(), MathStyle.Display),
        "tbinom" => WrapInStyle(ParseBinom(), MathStyle.Text),
        "sqrt" => ParseRadical(),
        "left" => ParseDelimited(),
        "begin" => ParseEnvironment(),
        "text" or "textrm" => ParseTextGroup(),
        "mathrm" => ParseRomanGroup(),
        "operatorname" => ParseOperatorName(),
        "overline" => nodes.AddBar(ParseRequiredGroup(), underbar: false),
        "underline" => nodes.AddBar(ParseRequiredGroup(), underbar: true),
        "overset" => ParseStacked(below: false, relation: false),
        "underset" => ParseStacked(below: true, relation: false),
        "stackrel" => ParseStacked(below: false, relation: true),

        "displaystyle" => nodes.AddStyleChange(MathStyle.Display),
        "textstyle" => nodes.AddStyleChange(MathStyle.Text),
        "scriptstyle" => nodes.AddStyleChange(MathStyle.Script),
        "scriptscriptstyle" => nodes.AddStyleChange(MathStyle.ScriptScript),

        "," or "thinspace" => nodes.AddSpace(MathSpacing.ThinMu),
        " " or ":" or "medspace" => nodes.AddSpace(MathSpacing.MediumMu),
        ";" or "thickspace" => nodes.AddSpace(MathSpacing.ThickMu),
        "!" or "negthinspace" => nodes.AddSpace(-MathSpacing.ThinMu),
        "negmedspace" => nodes.AddSpace(-MathSpacing.MediumMu),
        "negthickspace" => nodes.AddSpace(-MathSpacing.ThickMu),
        "enspace" => nodes.AddSpace(MathSpacing.MuPerEm / 2),
        "quad" => nodes.AddSpace(MathSpacing.MuPerEm),
        "qquad" => nodes.AddSpace(2 * MathSpacing.MuPerEm),
        "hspace" => ParseHSpace(),

        "#" or "$" or "%" or "&" or "_" => AddAtom(token, MathAtomType.Ord, source[token.start + 1]),
        "{" => AddAtom(token, MathAtomType.Open, '{'),
        "}" => AddAtom(token, MathAtomType.Close, '}'),
        "|" => AddAtom(token, MathAtomType.Ord, ParallelTo),
        "backslash" => AddAtom(token, MathAtomType.Ord, SetMinus),
        _ => ParseSymbol(token),
    };

    /// <summary>
    /// An accent needs a braced argument. An operator keeps the range of its name without the
    /// backslash, so that one with a code point of 0 can be written with those letters: for a name
    /// of three letters at offset 5, the range is 6 to 9.
    /// </summary>
    int ParseSymbol(MathToken token)
    {
        var name = CommandName(token);
        if (!MathSymbols.TryLookup(name, out var info)) throw Fail();
        if (info.isAccent) return nodes.AddAccent(ParseRequiredGroup(), info.accentCodepoint);
        if (info.atomType != MathAtomType.Op) return AddSymbol(token, info.atomType, info.codepoint);
        // The name is tested too, because the code point alone would make smallint large.
        var isLarge = IsLargeOperator(info.codepoint) && name is not "smallint";
        return nodes.AddOperator(info.codepoint, DefaultLimitPlacement(name, info.codepoint), isLarge, token.start + 1, name.Length);
    }

    /// <summary>
    /// C# evaluates arguments from left to right, so the numerator is read first. Both need braces:
    /// \frac12 fails.
    /// </summary>
    int ParseFraction(bool hasRule = true) => nodes.AddFraction(ParseRequiredGroup(), ParseRequiredGroup(), hasRule);

    int ParseBinom() => nodes.AddDelimiter(ParseFraction(hasRule: false), '(', ')');

    /// <summary>
    /// AddPair puts the style change and the content side by side in a group of their own, so the
    /// style ends with that group. The group takes the content's atom type, and spacing around it
    /// can go by that.
    /// </summary>
    int WrapInStyle(int contentIndex, MathStyle style) => nodes.AddPair(nodes.AddStyleChange(style), contentIndex, nodes.AtomTypeOrOrd(contentIndex));

    int ParseRadical()
    {
        var degree = None;
        if (TryTake(MathTokenType.OpenBracket))
        {
            // A bracket ends the degree only at this level. Inside braces it is an ordinary atom,
            // as in \sqrt[{a]}]{x}. An empty pair of brackets gives an empty group, not None.
            degree = ParseExpression(BreakCondition.CloseBracket);
            if (SkipWhitespace().type != MathTokenType.CloseBracket) throw Fail();
        }
        return nodes.AddRadical(ParseRequiredGroup(), degree);
    }

    /// <summary>
    /// An inner \left reads its own \right through the recursion, so the one found after the body
    /// belongs to this call. Either side takes any delimiter, and the two need not match.
    /// </summary>
    int ParseDelimited()
    {
        var left = ParseDelimiterCodepoint();
        var body = ParseExpression(BreakCondition.Right);
        if (!IsCommand(SkipWhitespace(), "right")) throw Fail();
        return nodes.AddDelimiter(body, left, ParseDelimiterCodepoint());
    }

    /// <returns>0 for the point, which stands for no delimiter.</returns>
    int ParseDelimiterCodepoint()
    {
        var token = SkipWhitespace();
        // The whole token has to match, not just its first character.
        if (token.type != MathTokenType.Command)
            return token.Slice(source) switch
            {
                "." => 0,
                "(" or ")" or "[" or "]" or "/" or "<" or ">" or "|" => source[token.start],
                _ => throw Fail(),
            };
        // The fixed names come first. Any other must be in the symbol table as an opening or
        // closing symbol.
        return CommandName(token) switch
        {
            "{" => '{',
            "}" => '}',
            "vert" => Divides,
            "Vert" => ParallelTo,
            "backslash" => SetMinus,
            "uparrow" => '↑',
            "downarrow" => '↓',
            "updownarrow" => '↕',
            "Uparrow" => '⇑',
            "Downarrow" => '⇓',
            "Updownarrow" => '⇕',
            var name when MathSymbols.TryLookup(name, out var info) && info.atomType is MathAtomType.Open or MathAtomType.Close => info.codepoint,
            _ => throw Fail(),
        };
    }

    /// <summary>
    /// The name is compared as it is written, spaces included, both with the list and with the name
    /// after \end. An unknown name fails before the body is read.
    /// </summary>
    int ParseEnvironment()
    {
        var name = ReadRawGroup(out _);
        var matrix = name switch
        {
            "matrix" or "gathered" or "gather" => ParseMatrix(MatrixDelimiterStyle.None),
            "pmatrix" => ParseMatrix(MatrixDelimiterStyle.Parentheses),
            "bmatrix" => ParseMatrix(MatrixDelimiterStyle.Brackets),
            "Bmatrix" => ParseMatrix(MatrixDelimiterStyle.Braces),
            "vmatrix" => ParseMatrix(MatrixDelimiterStyle.Vertical),
            "Vmatrix" => ParseMatrix(MatrixDelimiterStyle.DoubleVertical),
            "cases" => ParseMatrix(MatrixDelimiterStyle.Cases, MatrixAlignmentStyle.Left),
            "aligned" or "align" or "split" => ParseMatrix(MatrixDelimiterStyle.None, MatrixAlignmentStyle.Alternating),
            _ => throw Fail(),
        };
        return IsCommand(SkipWhitespace(), "end") && ReadRawGroup(out _).SequenceEqual(name) ? matrix : throw Fail();
    }

    /// <summary>All rows must be equally long. A separator after the last one begins no other.</summary>
    int ParseMatrix(MatrixDelimiterStyle delimStyle, MatrixAlignmentStyle alignmentStyle = MatrixAlignmentStyle.Centered)
    {
        // Cells are gathered on the shared stack above mark. A cols of 0 means that no row has
        // been read yet, which is unambiguous since a row has at least one cell.
        var (mark, cols) = (sequenceScratch.count, 0);
        bool isSeparated;
        do
        {
            var cells = ParseMatrixRow();
            isSeparated = TryTake(MathTokenType.Newline);
            // For "a & b \\ c" the first row sets cols to 2 and the second gives 1, so it fails
            // here.
            if (cols != 0 && cells != cols) throw Fail();
            cols = cells;
        }
        while (isSeparated && !Ends(PeekSkipWhitespace(), BreakCondition.End));

        var cellStart = nodes.Count;
        // The cells' own nodes lie scattered, with their contents between them. Wrapping each in a
        // group of one makes an unbroken run, as childStart and childCount need.
        foreach (var cell in sequenceScratch.Span[mark..]) nodes.AddGroup(cell, 1);
        sequenceScratch.count = mark;
        return nodes.AddMatrix(cellStart, nodes.Count - cellStart, cols, delimStyle, alignmentStyle);
    }

    /// <returns>How many cells it has put on the stack.</returns>
    int ParseMatrixRow()
    {
        // ParseExpression leaves the stack as high as it found it, so each cell lands right above
        // the one before. An empty cell counts too: "a &" makes two. The cells stay on the stack
        // for ParseMatrix to remove.
        var mark = sequenceScratch.count;
        do
        {
            var cell = ParseExpression(BreakCondition.End | BreakCondition.Ampersand | BreakCondition.Newline);
            sequenceScratch.Add(cell);
        }
        while (TryTake(MathTokenType.Ampersand));
        return sequenceScratch.count - mark;
    }

    /// <summary>
    /// Stores only the range, so spaces inside the braces are kept.
    /// </summary>
    int ParseTextGroup()
    {
        var text = ReadRawGroup(out var start);
        return nodes.AddText(start, text.Length);
    }

    int ParseRomanGroup()
    {
        // A counter and not a flag, so that the end of an inner \mathrm does not end the outer
        // one. AddSymbol leaves letters upright while it is above 0.
        romanDepth++;
        var content = ParseRequiredGroup();
        romanDepth--;
        return content;
    }

    int ParseOperatorName()
    {
        // The star must be taken before the name, since ReadRawGroup expects the brace next. It
        // moves the limits above and below in display style.
        var isStarred = IsOperator(PeekSkipWhitespace(), '*');
        if (isStarred) SkipWhitespace();
        var name = ReadRawGroup(out var start);
        return nodes.AddOperator(0, isStarred ? MathLimitPlacement.Display : MathLimitPlacement.Side, isLargeOperator: false, start, name.Length);
    }

    /// <summary>
    /// The annotation is written first but hangs on the second group: \overset{a}{b} is b with a as
    /// its stacked superscript. With relation set, the atom type that AddScript took from the base
    /// is replaced by Rel.
    /// </summary>
    int ParseStacked(bool below, bool relation)
    {
        var annotation = ParseRequiredGroup();
        var index = nodes.AddScript(ParseRequiredGroup(), below ? None : annotation, below ? annotation : None, stacked: true);
        if (relation) nodes[index].atomType = MathAtomType.Rel;
        return index;
    }

    /// <summary>
    /// The last two letters are the unit, so 0.5em gives 9 mu and -3mu gives -3. A unit without a
    /// number fails in TryParse.
    /// </summary>
    int ParseHSpace()
    {
        var text = ReadRawGroup(out _).Trim();
        var muPerUnit = text.EndsWith("mu") ? 1 : text.EndsWith("em") ? MathSpacing.MuPerEm : throw Fail();
        const NumberStyles plain = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
        // The product is tested, since a number that fits a float can still overflow when it is
        // multiplied.
        return float.TryParse(text[..^2].TrimEnd(), plain, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value * muPerUnit)
            ? nodes.AddSpace(value * muPerUnit)
            : throw Fail();
    }

    /// <summary>The text in a pair of braces, as it is written. It can hold no commands and no other braces.</summary>
    ReadOnlySpan<char> ReadRawGroup(out int start)
    {
        // Whitespace before the brace is skipped, but start lies right behind the brace, so
        // whitespace inside belongs to the text.
        if (!TryTake(MathTokenType.OpenBrace)) throw Fail();
        start = tokenizer.Position;
        while (true)
        {
            var token = tokenizer.NextToken();
            if (token.type == MathTokenType.CloseBrace) return source[start..token.start];
            // The test for End also makes sure that the loop stops when the closing brace is
            // missing.
            if (token.type is MathTokenType.Command or MathTokenType.OpenBrace or MathTokenType.Newline or MathTokenType.End) throw Fail();
        }
    }
}
