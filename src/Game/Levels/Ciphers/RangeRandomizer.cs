using Zarnock.Engine;

namespace Zarnock.Game.Levels;

/// <summary>Draws each number of some ranges once. Both ends belong to a range.</summary>
public sealed class RangeRandomizer
{
    readonly List<(int Start, int End)> m_ranges = [];

    /// <summary>A shuffle that is done only as far as numbers are drawn: which position was moved to which place.</summary>
    readonly Dictionary<int, int> m_swappedMap = [];
    int m_remaining;

    public RangeRandomizer(IEnumerable<(int, int)> ranges)
    {
        foreach (var (start, end) in ranges.Select(range => (Math.Min(range.Item1, range.Item2), Math.Max(range.Item1, range.Item2))).Order())
        {
            if (m_ranges.Count > 0 && start - 1 <= m_ranges[^1].End) m_ranges[^1] = (m_ranges[^1].Start, Math.Max(m_ranges[^1].End, end));
            else m_ranges.Add((start, end));
        }
        m_remaining = (int)Math.Min(m_ranges.Sum(range => (long)range.End - range.Start + 1), int.MaxValue);
    }

    /// <summary>Null when all were drawn.</summary>
    public int? GetNextRandom(RandomSource random)
    {
        if (m_remaining == 0) return null;
        var place = random.Range(0, m_remaining--);
        var position = GetValue(place);
        m_swappedMap[place] = GetValue(m_remaining);
        return MapIndexToNumber(position);
    }

    int GetValue(int place) => m_swappedMap.GetValueOrDefault(place, place);

    int MapIndexToNumber(int position)
    {
        foreach (var (start, end) in m_ranges)
        {
            if (position <= end - start) return start + position;
            position -= end - start + 1;
        }
        throw new ArgumentOutOfRangeException(nameof(position));
    }
}
