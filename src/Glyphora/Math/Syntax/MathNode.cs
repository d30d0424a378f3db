/*
 * Holds one element of a formula in a struct of fixed shape, so that nodes of all kinds can lie in
 * one list and name each other by index. The type decides how the shared fields are read: payload,
 * commandStart and commandLength carry different things for different types, and the properties
 * convert to and from the right one. Nothing here checks that a property suits the type, so a
 * caller has to look at the type first. Yes-or-no facts and the limit placement are packed into
 * the bits of flags.
 */
namespace Halvane;

enum MathNodeType : byte { Atom, Group, Reference, Fraction, Radical, Script, Delimiter, Accent, Bar, Operator, Matrix, Space, Text, StyleChange }

/// <summary>What decides the room between two neighbours.</summary>
enum MathAtomType : byte { Ord, Op, Bin, Rel, Open, Close, Punct, Inner }

/// <summary>Where the limits of an operator stand: beside it, above and below it in display style, or always above and below.</summary>
enum MathLimitPlacement : byte { Side, Display, OverUnder }

enum MatrixDelimiterStyle : byte { None, Parentheses, Brackets, Braces, Vertical, DoubleVertical, Cases }

enum MatrixAlignmentStyle : byte { Centered, Left, Alternating }

/// <summary>A node of a formula. What its fields mean for each type is told by the methods of <see cref="MathNodeList"/> that make it.</summary>
struct MathNode(MathNodeType type)
{
    /// <summary>
    /// Marks an absent child. It is -1 because 0 is the index of the first node.
    /// </summary>
    public const int None = -1;

    const byte FlagHasRule = 1, FlagIsUnderbar = 2, FlagIsLargeOperator = 4, FlagIsStacked = 32;
    /// <summary>
    /// The placement takes bits 3 and 4, between the single-bit flags, so a new flag must keep
    /// clear of 24. OverUnder is 2 and is stored as 2 &lt;&lt; 3 = 16.
    /// </summary>
    const int LimitPlacementMask = 24, LimitPlacementShift = 3;

    public MathNodeType type = type;
    public MathAtomType atomType;
    /// <summary>
    /// Set to None only when the constructor with the type runs. A default(MathNode) has 0 here,
    /// which names the first node.
    /// </summary>
    public int child0 = None, child1 = None, child2 = None;
    public int childStart, childCount;
    public int codepoint;

    /// <summary>A range of the source. A matrix keeps its styles here.</summary>
    public int commandStart, commandLength;
    /// <summary>
    /// One slot for the right delimiter, the column count, the bits of a space's width, the target
    /// style or the atom type behind a reference. Writing one overwrites the other.
    /// </summary>
    public int payload;
    public byte flags;

    public bool HasRule { readonly get => Has(FlagHasRule); set => Set(FlagHasRule, value); }
    public bool IsUnderbar { readonly get => Has(FlagIsUnderbar); set => Set(FlagIsUnderbar, value); }
    public bool IsLargeOperator { readonly get => Has(FlagIsLargeOperator); set => Set(FlagIsLargeOperator, value); }
    public bool IsStacked { readonly get => Has(FlagIsStacked); set => Set(FlagIsStacked, value); }

    public MathLimitPlacement LimitPlacement
    {
        readonly get => (MathLimitPlacement)((flags & LimitPlacementMask) >> LimitPlacementShift);
        // Both bits are cleared first, or the old placement would mix with the new one: 8 | 16
        // gives 24, which is no placement.
        set => flags = (byte)(flags & ~LimitPlacementMask | (int)value << LimitPlacementShift);
    }

    public int DelimiterRight { readonly get => payload; set => payload = value; }
    public int MatrixCols { readonly get => payload; set => payload = value; }
    /// <summary>
    /// The test keeps a column count of 0 from dividing. Six cells in 3 columns make 2 rows.
    /// </summary>
    public readonly int MatrixRows => payload < 1 ? 0 : childCount / payload;
    public MatrixDelimiterStyle MatrixDelimiter { readonly get => (MatrixDelimiterStyle)commandStart; set => commandStart = (int)value; }
    public MatrixAlignmentStyle MatrixAlignment { readonly get => (MatrixAlignmentStyle)commandLength; set => commandLength = (int)value; }

    /// <summary>In mu, of which an em has eighteen.</summary>
    public float SpaceWidth { readonly get => BitConverter.Int32BitsToSingle(payload); set => payload = BitConverter.SingleToInt32Bits(value); }
    public MathStyle TargetStyle { readonly get => (MathStyle)payload; set => payload = (int)value; }

    public override readonly string ToString() => type switch
    {
        MathNodeType.Atom => $"Atom({atomType}, U+{codepoint:X4})",
        MathNodeType.Group => $"Group({childCount} children)",
        MathNodeType.Reference => $"Reference({child0})",
        MathNodeType.Fraction => $"Fraction(rule={HasRule})",
        MathNodeType.Radical => $"Radical(degree={child1 != None})",
        MathNodeType.Script => $"Script(sup={child1 != None}, sub={child2 != None}, stacked={IsStacked})",
        MathNodeType.Delimiter => $"Delim(L=U+{codepoint:X4}, R=U+{DelimiterRight:X4})",
        MathNodeType.Accent => $"Accent(U+{codepoint:X4})",
        MathNodeType.Bar => IsUnderbar ? "Underbar" : "Overbar",
        MathNodeType.Operator => $"Op(U+{codepoint:X4}, limits={LimitPlacement}, large={IsLargeOperator})",
        MathNodeType.Matrix => $"Matrix({MatrixRows}x{MatrixCols})",
        MathNodeType.Space => FormattableString.Invariant($"Space({SpaceWidth}mu)"),
        MathNodeType.Text => $"Text(@{commandStart}..{commandStart + commandLength})",
        MathNodeType.StyleChange => $"Style({TargetStyle})",
        _ => $"MathNode({type})",
    };

    readonly bool Has(byte flag) => (flags & flag) != 0;

    void Set(byte flag, bool isSet) => flags = (byte)(isSet ? flags | flag : flags & ~flag);
}
