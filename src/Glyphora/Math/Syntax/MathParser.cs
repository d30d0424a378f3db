/*
 * Builds the tree by recursive descent, straight from the tokens. Parse runs ParseExpression for
 * the whole formula; that reads one atom at a time with ParseAtom, lets ParseScript attach what
 * follows it, and joins the members into one node. Braces, arguments and matrix cells lead back
 * into ParseExpression, each with its own set of tokens to stop at, and the caller then checks and
 * takes the closing token. The tokenizer, the node list, the stack of open sequences and the two
 * depth counters are shared by all these calls. A failure throws and leaves the counters as they
 * are, since the parser is used for one formula only.
 */
namespace Halvane;

/// <summary>Reads a formula in the notation of TeX into a tree. Each <c>Parse…</c> returns the index of the node that it has made.</summary>
ref partial struct MathParser
{
    /// <summary>Parsing, layout and drawing all recurse as deep as a formula is nested, and formulas may come from anybody.</summary>
    public const int MaxDepth = 100;

    const int None = MathNode.None;
    const int Minus = '−', Prime = '′';

    /// <summary>What ends a sequence, beside the end of the formula.</summary>
    [Flags]
    enum BreakCondition { EndOfInput = 0, CloseBrace = 1, Right = 2, End = 4, Ampersand = 8, Newline = 16, CloseBracket = 32 }

    /// <summary>
    /// Tokens hold offsets into this span, and so do the ranges stored in the nodes.
    /// </summary>
    readonly ReadOnlySpan<char> source;
    MathTokenizer tokenizer;
    MathNodeList nodes;

    /// <summary>The members of all sequences that are not yet closed, the innermost last.</summary>
    PooledBuffer<int> sequenceScratch;
    /// <summary>
    /// romanDepth counts the open \mathrm groups. depth counts the open calls of ParseExpression,
    /// and ParseScript adds to it for runs of primes.
    /// </summary>
    int romanDepth, depth;

    /// <summary>
    /// Works on a copy of the list struct, which Parse has to hand back. Clearing it also sets the
    /// root to None.
    /// </summary>
    MathParser(ReadOnlySpan<char> input, MathNodeList nodes)
    {
        source = input;
        tokenizer = new(input);
        this.nodes = nodes;
        this.nodes.Clear();
        sequenceScratch.Rent(32);
    }

    /// <exception cref="FormatException">It is no formula. The list then holds no usable tree.</exception>
    public static void Parse(ReadOnlySpan<char> input, ref MathNodeList nodes)
    {
        var parser = new MathParser(input, nodes);
        try
        {
            var root = parser.ParseExpression(BreakCondition.EndOfInput);
            // ParseExpression also stops at a token that can begin nothing. In "a}" the brace is
            // left over, and the error names its offset, 1.
            if (parser.PeekSkipWhitespace() is { type: not MathTokenType.End } rest) throw parser.Fail(rest.start);
            // Set last, so that after a failure the root is still None.
            parser.nodes.root = root;
        }
        finally
        {
            // Its storage may have grown.
            nodes = parser.nodes;
            // The stack is rented in the constructor and must go back whether or not the parse
            // succeeds.
            parser.sequenceScratch.Return();
        }
    }

    int ParseExpression(BreakCondition breakOn)
    {
        // Every recursion of the parser passes through here, so this one check bounds its depth.
        Descend();
        // The members of outer sequences lie below mark and must not be touched.
        var mark = sequenceScratch.count;
        while (!Ends(PeekSkipWhitespace(), breakOn))
        {
            var atom = ParseAtom();
            if (atom == None)
            {
                // A script with nothing before it, as in "^2", gets an empty group as its base.
                // Any other token is left for the caller to judge.
                if (PeekSkipWhitespace().type is not (MathTokenType.Superscript or MathTokenType.Subscript)) break;
                atom = nodes.AddGroup(nodes.Count, 0);
            }
            var member = ParseScript(atom);
            sequenceScratch.Add(member);
        }
        depth--;

        var members = sequenceScratch.Span[mark..];
        // Lowering the count leaves the span readable: nothing is pushed on this stack until the
        // members have been used.
        sequenceScratch.count = mark;
        // A single member is returned without a group, so "{x}" gives the same node as "x" and
        // keeps its atom type.
        if (members is [var only]) return only;
        // Members can have their own parts between them, but a group needs an unbroken run, so
        // references are added for it. For "xy^2" the nodes are x 0, y 1, 2 at 2 and the script 3;
        // the members 0 and 3 get references 4 and 5, and group 6 starts at 4 with 2 children. An
        // empty sequence gives a group of none.
        var start = nodes.Count;
        foreach (var member in members) nodes.AddReference(member);
        return nodes.AddGroup(start, members.Length);
    }

    /// <summary>
    /// The end of the input ends every sequence. Other tokens do so only if the caller asked for
    /// them: a closing bracket ends the degree of a root but is an atom elsewhere.
    /// </summary>
    readonly bool Ends(MathToken token, BreakCondition breakOn) => token.type == MathTokenType.End || 0 != (breakOn & token.type switch
    {
        MathTokenType.CloseBrace => BreakCondition.CloseBrace,
        MathTokenType.CloseBracket => BreakCondition.CloseBracket,
        MathTokenType.Ampersand => BreakCondition.Ampersand,
        MathTokenType.Newline => BreakCondition.Newline,
        _ => IsCommand(token, "right") ? BreakCondition.Right : IsCommand(token, "end") ? BreakCondition.End : 0,
    });

    /// <returns><see cref="None"/> if the next token begins none. It is then left unread.</returns>
    int ParseAtom()
    {
        var token = SkipWhitespace();
        switch (token.type)
        {
            case MathTokenType.Number: return ParseNumberAtom(token);
            case MathTokenType.Letter: return ParseLetterAtom(token);
            case MathTokenType.Command: return ParseCommand(token);
            case MathTokenType.OpenBrace: return ParseGroupInner();
            case MathTokenType.OpenBracket or MathTokenType.OpenParen: return AddAtom(token, MathAtomType.Open, source[token.start]);
            case MathTokenType.CloseBracket or MathTokenType.CloseParen: return AddAtom(token, MathAtomType.Close, source[token.start]);
            case MathTokenType.Operator: return ParseOperatorChar(token);
            case MathTokenType.Punctuation: return AddAtom(token, source[token.start] == ':' ? MathAtomType.Rel : MathAtomType.Punct, source[token.start]);
            default:
                // Puts the token back, so that the caller can test it as a closing token or a
                // script.
                tokenizer.Seek(token.start);
                return None;
        }
    }

    /// <summary>
    /// Each character becomes an atom of its own, and several are grouped, so a script after "12"
    /// belongs to the whole number. A single digit stays a bare atom.
    /// </summary>
    int ParseNumberAtom(MathToken token)
    {
        var start = nodes.Count;
        for (var i = token.start; i < token.End; i++) nodes.AddAtom(MathAtomType.Ord, source[i], i, 1);
        return GroupFrom(start);
    }

    /// <summary>
    /// The hyphen is replaced by the true minus sign. What is not listed becomes an ordinary atom.
    /// </summary>
    int ParseOperatorChar(MathToken token) => source[token.start] switch
    {
        '-' => AddAtom(token, MathAtomType.Bin, Minus),
        '+' or '*' => AddAtom(token, MathAtomType.Bin, source[token.start]),
        '<' or '=' or '>' => AddAtom(token, MathAtomType.Rel, source[token.start]),
        var other => AddAtom(token, MathAtomType.Ord, other),
    };

    int ParseLetterAtom(MathToken token)
    {
        var codepoint = (int)UnicodeData.DecodeAt(source, token.start, out _);
        // A minus sign typed as such gets the same atom as a hyphen.
        if (codepoint == Minus) return AddAtom(token, MathAtomType.Bin, Minus);
        // The result is not tested: the atom type that the lookup leaves is used either way.
        MathSymbols.TryLookupCodepoint(codepoint, out var atomType);
        return atomType == MathAtomType.Op
            ? nodes.AddOperator(codepoint, DefaultLimitPlacement(codepoint), IsLargeOperator(codepoint), token.start, token.length)
            : AddSymbol(token, atomType, codepoint);
    }

    /// <summary>After the opening brace.</summary>
    int ParseGroupInner()
    {
        var content = ParseExpression(BreakCondition.CloseBrace);
        return SkipWhitespace().type == MathTokenType.CloseBrace ? content : throw Fail();
    }

    int ParseRequiredGroup() => TryTake(MathTokenType.OpenBrace) ? ParseGroupInner() : throw Fail();

    /// <summary>
    /// Takes one atom, which may be a command with its arguments, so x^\frac{1}{2} needs no outer
    /// braces.
    /// </summary>
    int ParseScriptArgument() => ParseAtom() is not None and var argument ? argument : throw Fail();

    /// <summary>
    /// Gathers scripts, primes and limit commands in any order until something else follows.
    /// Without scripts the base is returned as it is and no node is added.
    /// </summary>
    int ParseScript(int baseIndex)
    {
        var (sup, sub, primeRuns) = (None, None, 0);
        while (true)
        {
            var token = PeekSkipWhitespace();
            if (IsOperator(token, '\''))
            {
                // Limit commands can part primes into any number of runs, and each lies around those before it.
                if (++primeRuns > 2) Descend();
                var primes = ParsePrimes();
                // Primes join a superscript that is already there: in "f^2'" the 2 and the prime
                // become one pair.
                sup = sup == None ? primes : nodes.AddPair(sup, primes);
            }
            else if (token.type is MathTokenType.Superscript or MathTokenType.Subscript)
            {
                ref var script = ref token.type == MathTokenType.Superscript ? ref sup : ref sub;
                // A second subscript, as in "x_1_2", would overwrite the first, so it fails.
                if (script != None) throw Fail();
                SkipWhitespace();
                script = ParseScriptArgument();
            }
            else if (token.type == MathTokenType.Command && LimitPlacementOf(CommandName(token)) is { } placement)
            {
                SkipWhitespace();
                // Only an operator node has a limit placement. The node is changed in place, so
                // the last of several limit commands wins, even one that comes after the scripts.
                if (nodes[baseIndex].type != MathNodeType.Operator) throw Fail();
                nodes[baseIndex].LimitPlacement = placement;
            }
            else return sup == None && sub == None ? baseIndex : nodes.AddScript(baseIndex, sup, sub);
        }
    }

    /// <summary>
    /// ParseScript calls this only when a prime is next, so there is at least one. Two or more
    /// become a group.
    /// </summary>
    int ParsePrimes()
    {
        var start = nodes.Count;
        while (IsOperator(PeekSkipWhitespace(), '\'')) AddAtom(SkipWhitespace(), MathAtomType.Ord, Prime);
        return GroupFrom(start);
    }

    /// <summary>The last nodes as one.</summary>
    int GroupFrom(int start) => nodes.Count - start == 1 ? start : nodes.AddGroup(start, nodes.Count - start);

    /// <summary>
    /// The range covers the whole token, with the backslash if it is a command.
    /// </summary>
    int AddAtom(MathToken token, MathAtomType atomType, int codepoint) => nodes.AddAtom(atomType, codepoint, token.start, token.length);

    /// <summary>
    /// Only ordinary symbols outside \mathrm turn italic: x is 23 letters after a, so it becomes
    /// 0x1D44E + 23 = 0x1D465.
    /// </summary>
    int AddSymbol(MathToken token, MathAtomType atomType, int codepoint) =>
        AddAtom(token, atomType, atomType == MathAtomType.Ord && romanDepth == 0 ? ToMathItalic(codepoint) : codepoint);

    MathToken SkipWhitespace()
    {
        var token = tokenizer.NextToken();
        while (token.type == MathTokenType.Whitespace) token = tokenizer.NextToken();
        return token;
    }

    /// <summary>
    /// Goes back to before the whitespace, not just before the token, so a peek changes nothing.
    /// </summary>
    MathToken PeekSkipWhitespace()
    {
        var position = tokenizer.Position;
        var token = SkipWhitespace();
        tokenizer.Seek(position);
        return token;
    }

    bool TryTake(MathTokenType type)
    {
        if (PeekSkipWhitespace().type != type) return false;
        SkipWhitespace();
        return true;
    }

    void Descend()
    {
        // The outermost sequence counts as 1, so the level that would be 101 fails.
        if (++depth > MaxDepth) throw Fail();
    }

    /// <summary>
    /// Drops the first character unasked, so callers must know that the token is a command. A token
    /// of one character is kept whole, as nothing would be left of it.
    /// </summary>
    readonly ReadOnlySpan<char> CommandName(MathToken token) => token.length > 1 ? token.Slice(source)[1..] : token.Slice(source);

    readonly bool IsCommand(MathToken token, string name) => token.type == MathTokenType.Command && CommandName(token).SequenceEqual(name);

    readonly bool IsOperator(MathToken token, char c) => token.type == MathTokenType.Operator && source[token.start] == c;

    /// <summary>
    /// The position is behind the last token taken, so the offset can point past the one that is
    /// wrong.
    /// </summary>
    readonly FormatException Fail() => Fail(tokenizer.Position);

    readonly FormatException Fail(int position) => new($"Invalid math expression at UTF-16 offset {position}: \"{source}\".");

    /// <summary>Latin letters and small Greek ones. Greek capitals stay upright.</summary>
    static int ToMathItalic(int codepoint) => codepoint switch
    {
        // Unicode had this one before it had the others.
        'h' => 'ℎ',
        >= 'A' and <= 'Z' => codepoint - 'A' + 0x1D434,
        >= 'a' and <= 'z' => codepoint - 'a' + 0x1D44E,
        >= 'α' and <= 'ω' => codepoint - 'α' + 0x1D6FC,
        '∂' => 0x1D715,
        'ϵ' => 0x1D716,
        'ϑ' => 0x1D717,
        'ϰ' => 0x1D718,
        'ϕ' => 0x1D719,
        'ϱ' => 0x1D71A,
        'ϖ' => 0x1D71B,
        _ => codepoint,
    };

    static bool IsIntegralOperator(int codepoint) => codepoint is >= '∫' and <= '∰';

    static bool IsLargeOperator(int codepoint) =>
        IsIntegralOperator(codepoint) || codepoint is '∏' or '∐' or '∑' or '⋀' or '⋁' or '⋂' or '⋃' or '⨀' or '⨁' or '⨂' or '⨄' or '⨆';

    /// <summary>
    /// Integrals are large but keep their limits beside them. The other large operators, such as
    /// the sum, move them above and below in display style.
    /// </summary>
    static MathLimitPlacement DefaultLimitPlacement(int codepoint) =>
        IsLargeOperator(codepoint) && !IsIntegralOperator(codepoint) ? MathLimitPlacement.Display : MathLimitPlacement.Side;

    /// <summary>
    /// The name is asked first, so intop and the named functions get display limits whatever their
    /// code point is.
    /// </summary>
    static MathLimitPlacement DefaultLimitPlacement(ReadOnlySpan<char> cmd, int codepoint) =>
        cmd is "intop" or "lim" or "liminf" or "limsup" or "sup" or "inf" or "min" or "max" or "det" or "gcd" or "Pr"
            ? MathLimitPlacement.Display
            : DefaultLimitPlacement(codepoint);

    /// <summary>
    /// Null means that the command is no limit command, and ParseScript then stops and leaves it
    /// unread.
    /// </summary>
    static MathLimitPlacement? LimitPlacementOf(ReadOnlySpan<char> command) => command switch
    {
        "limits" => MathLimitPlacement.OverUnder,
        "nolimits" => MathLimitPlacement.Side,
        "displaylimits" => MathLimitPlacement.Display,
        _ => null,
    };
}
