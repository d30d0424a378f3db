namespace Halvane;

/// <summary>
/// The tree of a formula, kept flat: a node names its children by their index, and they come before it. Only what is reached from
/// <see cref="root"/> counts. Every <c>Add</c> returns the index of the new node.
/// </summary>
struct MathNodeList
{
    public const int DefaultCapacity = 32;

    /// <summary>The class of what neither gets nor gives room.</summary>
    public const int NoAtomType = -1;

    PooledBuffer<MathNode> nodes;
    public int root;

    public readonly int Count => nodes.count;

    public readonly ref MathNode this[int index] => ref nodes[index];

    public void Rent(int capacity = DefaultCapacity)
    {
        nodes.Rent(capacity);
        Clear();
    }

    public void Return()
    {
        nodes.Return();
        Clear();
    }

    public void Clear() => (nodes.count, root) = (0, MathNode.None);

    public int Add(MathNode node)
    {
        nodes.Add(node);
        return Count - 1;
    }

    public int AddAtom(MathAtomType atomType, int codepoint, int commandStart = 0, int commandLength = 0) =>
        Add(new(MathNodeType.Atom) { atomType = atomType, codepoint = codepoint, commandStart = commandStart, commandLength = commandLength });

    public int AddGroup(int childStart, int childCount, MathAtomType atomType = MathAtomType.Ord) =>
        Add(new(MathNodeType.Group) { atomType = atomType, childStart = childStart, childCount = childCount });

    /// <summary>Stands for another node, so that the children of a group can lie side by side.</summary>
    public int AddReference(int nodeIndex) => Add(new(MathNodeType.Reference) { child0 = nodeIndex, payload = GetAtomType(this[nodeIndex]) });

    public int AddFraction(int numerator, int denominator, bool hasRule) =>
        Add(new(MathNodeType.Fraction) { child0 = numerator, child1 = denominator, HasRule = hasRule });

    public int AddRadical(int body, int degree = MathNode.None) => Add(new(MathNodeType.Radical) { child0 = body, child1 = degree });

    public int AddScript(int @base, int superscript = MathNode.None, int subscript = MathNode.None, bool stacked = false) =>
        Add(new(MathNodeType.Script) { atomType = AtomTypeOrOrd(@base), child0 = @base, child1 = superscript, child2 = subscript, IsStacked = stacked });

    /// <summary>A code point of 0 leaves its side open.</summary>
    public int AddDelimiter(int body, int leftDelimCodepoint, int rightDelimCodepoint) =>
        Add(new(MathNodeType.Delimiter) { atomType = MathAtomType.Inner, child0 = body, codepoint = leftDelimCodepoint, DelimiterRight = rightDelimCodepoint });

    public int AddAccent(int @base, int accentCodepoint) => Add(new(MathNodeType.Accent) { child0 = @base, codepoint = accentCodepoint });

    public int AddBar(int @base, bool underbar) => Add(new(MathNodeType.Bar) { child0 = @base, IsUnderbar = underbar });

    /// <summary>With a code point of 0 it is written with the letters of its range.</summary>
    public int AddOperator(int codepoint, MathLimitPlacement limitPlacement, bool isLargeOperator, int commandStart = 0, int commandLength = 0) =>
        Add(new(MathNodeType.Operator)
        {
            atomType = MathAtomType.Op, codepoint = codepoint, commandStart = commandStart, commandLength = commandLength,
            LimitPlacement = limitPlacement, IsLargeOperator = isLargeOperator,
        });

    /// <summary>The cells lie row after row.</summary>
    public int AddMatrix(int cellStart, int cellCount, int cols, MatrixDelimiterStyle delimiter, MatrixAlignmentStyle alignment) =>
        Add(new(MathNodeType.Matrix)
        {
            atomType = MathAtomType.Inner, childStart = cellStart, childCount = cellCount,
            MatrixCols = cols, MatrixDelimiter = delimiter, MatrixAlignment = alignment,
        });

    public int AddSpace(float widthMu) => Add(new(MathNodeType.Space) { SpaceWidth = widthMu });

    public int AddText(int textStart, int textLength) => Add(new(MathNodeType.Text) { commandStart = textStart, commandLength = textLength });

    /// <summary>For what follows in the same group.</summary>
    public int AddStyleChange(MathStyle style) => Add(new(MathNodeType.StyleChange) { TargetStyle = style });

    /// <summary>A group of copies of two nodes.</summary>
    public int AddPair(int first, int second, MathAtomType atomType = MathAtomType.Ord)
    {
        var start = Add(this[first]);
        Add(this[second]);
        return AddGroup(start, 2, atomType);
    }

    public readonly MathAtomType AtomTypeOrOrd(int index) => (MathAtomType)Math.Max(0, GetAtomType(this[index]));

    /// <returns>A <see cref="MathAtomType"/>, or <see cref="NoAtomType"/>.</returns>
    public static int GetAtomType(in MathNode node) => node.type switch
    {
        MathNodeType.Atom or MathNodeType.Group or MathNodeType.Script => (int)node.atomType,
        MathNodeType.Reference => node.payload,
        MathNodeType.Fraction or MathNodeType.Delimiter or MathNodeType.Matrix => (int)MathAtomType.Inner,
        MathNodeType.Operator => (int)MathAtomType.Op,
        MathNodeType.Radical or MathNodeType.Accent or MathNodeType.Bar or MathNodeType.Text => (int)MathAtomType.Ord,
        _ => NoAtomType,
    };
}
