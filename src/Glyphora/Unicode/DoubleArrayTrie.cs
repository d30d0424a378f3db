/*
 * Holds a dictionary as numbered states joined by characters. Load unpacks the bytes if need be,
 * picks the layout by the leading magic and fills one set of arrays while emptying the other; the
 * sparse flag then steers the lookups. Callers step from state to state with Traverse and ask
 * IsWordEnd and GetWordCost about the state reached. The edges of the sparse layout are checked
 * while loading, since lookups search and slice them without checks of their own.
 */
using System.Buffers.Binary;

namespace Halvane;

/// <summary>
/// The words of a dictionary as a tree: from a state, a character leads to the next one. Reads two layouts, the one in use that
/// lists each state's edges, and the older one with two arrays. Never changes once loaded.
/// </summary>
public sealed class DoubleArrayTrie
{
    internal const int HeaderSize = 12;

    /// <summary>Begins the layout in use.</summary>
    internal static ReadOnlySpan<byte> SparseMagic => "WSD2"u8;

    // The older layout.
    int[] baseArray = [], checkArray = [];
    int codepointBase, codepointRange;

    // The layout in use.
    int[] firstEdges = [], edgeCounts = [], wordCosts = [], edgeCodepoints = [], edgeTargets = [];
    bool sparse;

    /// <summary>Takes the data of a dictionary, which may be packed.</summary>
    public void Load(byte[]? data)
    {
        if (Zstd.IsCompressed(data)) data = Unpack(data);
        if (data is null || data.Length < HeaderSize) throw Invalid("Invalid trie data: too short.");
        sparse = data.AsSpan().StartsWith(SparseMagic);
        if (sparse) LoadSparse(data);
        else LoadLegacy(data);
    }

    /// <summary>The next state, or -1 when no word goes on that way.</summary>
    public int Traverse(int state, int codepoint)
    {
        if (sparse)
        {
            var edge = EdgeCodepoints(state).BinarySearch(codepoint);
            return edge >= 0 ? EdgeTargets(state)[edge] : -1;
        }
        var offset = codepoint - codepointBase;
        // A code point below the base gives a negative offset, which is huge as an unsigned
        // number, so one comparison refuses both sides of the range.
        if ((uint)offset >= (uint)codepointRange) return -1;
        var first = baseArray[state];
        // A word end stores its base inverted: -6 stands for 5, so offset 3 leads to slot 8, which
        // counts only if checkArray[8] names this state as its parent. A sum that overflows turns
        // negative and fails the unsigned comparison.
        var target = (first < 0 ? ~first : first) + offset;
        return (uint)target < (uint)checkArray.Length && checkArray[target] == state ? target : -1;
    }

    /// <summary>
    /// In the layout in use, -1 marks a state where no word ends. The older one tells by sign, and
    /// inverting lets even base 0 be marked, as -1.
    /// </summary>
    public bool IsWordEnd(int state) => sparse ? wordCosts[state] >= 0 : baseArray[state] < 0;

    /// <summary>What the word that ends here costs; cheap words are preferred.</summary>
    public int GetWordCost(int state) => sparse ? wordCosts[state] : 1;

    internal ReadOnlySpan<int> EdgeCodepoints(int state) => edgeCodepoints.AsSpan(firstEdges[state], edgeCounts[state]);
    internal ReadOnlySpan<int> EdgeTargets(int state) => edgeTargets.AsSpan(firstEdges[state], edgeCounts[state]);

    static byte[]? Unpack(byte[]? data)
    {
        try
        {
            return Zstd.Decompress(data);
        }
        catch (InvalidDataException e)
        {
            throw Invalid($"Invalid packed trie data: {e.Message}");
        }
    }

    static ArgumentException Invalid(string message) => new(message, "data");

    static int ReadInt32(ReadOnlySpan<byte> data, int index) => BinaryPrimitives.ReadInt32LittleEndian(data[(4 * index)..]);

    void LoadLegacy(ReadOnlySpan<byte> data)
    {
        var stateCount = ReadInt32(data, 0);
        (codepointBase, codepointRange) = (ReadInt32(data, 1), ReadInt32(data, 2));
        if (stateCount < 1 || codepointRange < 1 || codepointBase < 0 || (long)codepointBase + codepointRange > UnicodeData.MaxCodepoint + 1
            || data.Length != HeaderSize + 8L * stateCount) throw Invalid("Invalid legacy trie data.");

        (baseArray, checkArray) = (new int[stateCount], new int[stateCount]);
        for (var state = 0; state < stateCount; state++)
        {
            baseArray[state] = ReadInt32(data, 3 + state);
            checkArray[state] = ReadInt32(data, 3 + stateCount + state);
        }
        firstEdges = edgeCounts = wordCosts = edgeCodepoints = edgeTargets = [];
    }

    void LoadSparse(ReadOnlySpan<byte> data)
    {
        var (stateCount, edgeCount) = (ReadInt32(data, 1), ReadInt32(data, 2));
        // Three states and two edges need exactly 12 + 36 + 16 = 64 bytes. The sum is a long, so
        // huge counts can't wrap round to a matching length, and the data bounds the arrays made
        // below.
        if (stateCount < 1 || edgeCount < 0 || data.Length != HeaderSize + 12L * stateCount + 8L * edgeCount)
            throw Invalid("Invalid sparse trie data.");

        (firstEdges, edgeCounts, wordCosts) = (new int[stateCount], new int[stateCount], new int[stateCount]);
        (edgeCodepoints, edgeTargets) = (new int[edgeCount], new int[edgeCount]);
        (baseArray, checkArray) = ([], []);
        var states = data[HeaderSize..];
        var edges = states[(12 * stateCount)..];
        // The order matters: ReadStates fixes which edges each state owns, ReadEdges fills in the
        // targets, and RequireTree walks both.
        ReadStates(states, edges);
        ReadEdges(edges);
        RequireTree();
    }

    void ReadStates(ReadOnlySpan<byte> states, ReadOnlySpan<byte> edges)
    {
        var nextEdge = 0;
        for (var state = 0; state < firstEdges.Length; state++)
        {
            var (first, count, cost) = (ReadInt32(states, 3 * state), ReadInt32(states, 3 * state + 1), ReadInt32(states, 3 * state + 2));
            // Each state's edges must begin where the last state's ended: counts 2, 0, 1 need
            // starts 0, 2, 2. The count is compared with what remains, as first + count could
            // overflow.
            if (first != nextEdge || count < 0 || count > edgeCodepoints.Length - nextEdge || cost < -1) throw Invalid("Invalid sparse trie state.");
            (firstEdges[state], edgeCounts[state], wordCosts[state]) = (first, count, cost);

            for (var previous = -1; nextEdge < first + count; nextEdge++)
            {
                var codepoint = ReadInt32(edges, 2 * nextEdge);
                // The binary search in Traverse relies on code points that rise strictly within a
                // state, so duplicates are refused too.
                if ((uint)codepoint > UnicodeData.MaxCodepoint || codepoint <= previous) throw Invalid("Unsorted sparse trie edges.");
                previous = codepoint;
            }
        }
        if (nextEdge != edgeCodepoints.Length) throw Invalid("Unowned sparse trie edges.");
        if (wordCosts[0] != -1) throw Invalid("Invalid sparse trie root.");
    }

    void ReadEdges(ReadOnlySpan<byte> edges)
    {
        var isReached = new bool[firstEdges.Length];
        for (var edge = 0; edge < edgeCodepoints.Length; edge++)
        {
            var (codepoint, target) = (ReadInt32(edges, 2 * edge), ReadInt32(edges, 2 * edge + 1));
            // No edge may lead to the root or to a state that already has one, which leaves each
            // state at most one parent.
            if (codepoint is >= 0xD800 and <= 0xDFFF || target < 1 || target >= isReached.Length || isReached[target])
                throw Invalid("Invalid sparse trie edge.");
            isReached[target] = true;
            (edgeCodepoints[edge], edgeTargets[edge]) = (codepoint, target);
        }
        if (isReached.AsSpan(1).Contains(false)) throw Invalid("Disconnected sparse trie state.");
    }

    /// <summary>States that lead only to each other have an edge each, but none from the root.</summary>
    void RequireTree()
    {
        // The walk ends even on bad data, since ReadEdges lets no state be pushed twice. With
        // three states, 1 and 2 leading only to each other, reached stays at 1 and the data is
        // refused.
        var open = new Stack<int>([0]);
        var reached = 0;
        while (open.TryPop(out var state))
        {
            reached++;
            foreach (var target in EdgeTargets(state)) open.Push(target);
        }
        if (reached != firstEdges.Length) throw Invalid("Disconnected sparse trie state.");
    }
}
