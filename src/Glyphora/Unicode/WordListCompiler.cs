using System.Buffers.Binary;
using ZstdSharp;

namespace Halvane;

/// <summary>Makes the data of a <see cref="WordSegmentationDictionary"/> from a list of words.</summary>
public static class WordListCompiler
{
    const int StateSize = 12;
    const int EdgeSize = 8;

    /// <summary>Higher ones take three times as long and save nothing.</summary>
    const int PackingLevel = 19;

    sealed class State
    {
        public readonly SortedDictionary<int, State> edges = [];
        public int cost = -1;
    }

    /// <summary>
    /// Each word costs what a text pays for it: of two ways to split one, the cheaper is taken. With the same cost for all these are the fewest words.
    /// </summary>
    public static byte[] Compile(IEnumerable<(string Word, int Cost)> words)
    {
        var root = new State();
        foreach (var (word, cost) in words)
        {
            if (word == "") throw new ArgumentException("A word of a dictionary is empty.", nameof(words));
            ArgumentOutOfRangeException.ThrowIfNegative(cost);
            var state = root;
            foreach (var rune in word.EnumerateRunes())
            {
                if (!state.edges.TryGetValue(rune.Value, out var next)) state.edges[rune.Value] = next = new();
                state = next;
            }
            state.cost = cost;
        }
        return Write(root);
    }

    /// <summary>The same in less space. A program that only reads such data needs no code for it.</summary>
    public static byte[] Pack(byte[] data)
    {
        using var packer = new Compressor(PackingLevel);
        return packer.Wrap(data).ToArray();
    }

    /// <summary>The states in the order in which edges lead to them, so that the numbers of neighbours lie close together.</summary>
    static byte[] Write(State root)
    {
        List<State> states = [root];
        for (var i = 0; i < states.Count; i++) states.AddRange(states[i].edges.Values);

        var data = new byte[DoubleArrayTrie.HeaderSize + StateSize * states.Count + EdgeSize * (states.Count - 1)];
        var rest = data.AsSpan();
        DoubleArrayTrie.SparseMagic.CopyTo(rest);
        rest = rest[4..];
        Write(ref rest, states.Count);
        Write(ref rest, states.Count - 1);
        var edge = 0;
        foreach (var state in states)
        {
            Write(ref rest, edge);
            Write(ref rest, state.edges.Count);
            Write(ref rest, state.cost);
            edge += state.edges.Count;
        }
        var target = 1;
        foreach (var codepoint in states.SelectMany(state => state.edges.Keys))
        {
            Write(ref rest, codepoint);
            Write(ref rest, target++);
        }
        return data;
    }

    static void Write(ref Span<byte> rest, int value)
    {
        BinaryPrimitives.WriteInt32LittleEndian(rest, value);
        rest = rest[4..];
    }
}
