namespace Halvane;

/// <summary>The working arrays of one thread, each with room for every character of the longest text so far.</summary>
public sealed class BidiScratch
{
    [ThreadStatic] static BidiScratch? tls;

    int capacity;

    internal BidiClass[] bidiClasses = [];
    internal BidiClass[] originalClasses = [];
    internal int[] isolateToPdi = [];
    internal int[] pdiToIsolate = [];
    internal int[] isolateStack = [];
    internal BidiLevelRun[] levelRuns = [];
    internal int[] runIndexByPosition = [];
    internal int[] sequenceIndices = [];
    internal BidiClass[] sequenceClasses = [];
    internal BidiBracketPair[] bracketPairs = [];

    public static BidiScratch Get(int length)
    {
        var scratch = tls ??= new();
        if (scratch.capacity < length) scratch.Grow(length);
        return scratch;
    }

    void Grow(int length)
    {
        capacity = Math.Max(length, capacity == 0 ? 64 : 2 * capacity);
        bidiClasses = new BidiClass[capacity];
        originalClasses = new BidiClass[capacity];
        isolateToPdi = new int[capacity];
        pdiToIsolate = new int[capacity];
        isolateStack = new int[capacity];
        levelRuns = new BidiLevelRun[capacity];
        runIndexByPosition = new int[capacity];
        sequenceIndices = new int[capacity];
        sequenceClasses = new BidiClass[capacity];
        bracketPairs = new BidiBracketPair[capacity];
    }
}

/// <summary>Neighbouring characters of one level; those that the rules ignore may stand in between.</summary>
record struct BidiLevelRun(int Start, int End, byte Level);

/// <summary>Two brackets that belong together, as places in their sequence.</summary>
record struct BidiBracketPair(int Open, int Close);
