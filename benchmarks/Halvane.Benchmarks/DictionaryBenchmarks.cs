/*
 * Compares FastIntDictionary with .NET's Dictionary on the same 1,000 random keys, which come from
 * a fixed seed. Times are divided by the number of keys: a look-up counts alone, while a removal
 * and an addition count together as one operation.
 */
namespace Halvane.Benchmarks;

/// <summary>Integer keys against the library's dictionary.</summary>
public class DictionaryBenchmarks
{
    const int Keys = 1000;

    readonly int[] m_keys = new int[Keys];
    readonly Dictionary<int, int> m_library = [];
    readonly FastIntDictionary<int> m_ours = new(Keys);

    [GlobalSetup]
    public void Fill()
    {
        var random = new Random(1);
        for (var i = 0; i < Keys; i++)
        {
            m_keys[i] = random.Next();
            m_library[m_keys[i]] = m_ours[m_keys[i]] = i;
        }
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Keys)]
    public int LibraryLookUp()
    {
        var sum = 0;
        foreach (var key in m_keys)
            if (m_library.TryGetValue(key, out var value)) sum += value;
        // Returning the sum keeps the look-ups from being optimised away.
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Keys)]
    public int OursLookUp()
    {
        var sum = 0;
        foreach (var key in m_keys)
            if (m_ours.TryGetValue(key, out var value)) sum += value;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Keys)]
    public void LibraryRemoveAndAdd()
    {
        // All keys go before the first returns, so the dictionary becomes empty in between and
        // ends with the same keys for the next call.
        foreach (var key in m_keys) m_library.Remove(key);
        foreach (var key in m_keys) m_library[key] = key;
    }

    [Benchmark(OperationsPerInvoke = Keys)]
    public void OursRemoveAndAdd()
    {
        foreach (var key in m_keys) m_ours.Remove(key);
        foreach (var key in m_keys) m_ours[key] = key;
    }
}
