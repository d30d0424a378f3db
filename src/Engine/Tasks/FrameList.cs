namespace Zarnock.Engine.Tasks;

/// <summary>
/// Things that get a turn each frame until they are done. Those added during a run wait for the next one, so that nothing runs twice in a
/// frame. One that throws is logged and dropped.
/// </summary>
sealed class FrameList<T>(Func<T, bool> run)
{
    readonly List<T> m_items = [];

    public void Add(T item) => m_items.Add(item);

    /// <summary>The least that a callback answers for any of them, or the given most.</summary>
    public long Least(Func<T, long> measure, long most)
    {
        foreach (var item in m_items) most = Math.Min(most, measure(item));
        return most;
    }

    /// <summary>Gives each its turn, in order, and keeps those for which the callback answers true.</summary>
    public void Run()
    {
        var count = m_items.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var item = m_items[i];
            try
            {
                if (run(item)) m_items[kept++] = item;
            }
            catch (Exception e)
            {
                Log.Exception(e, item);
            }
        }
        m_items.RemoveRange(kept, count - kept);
    }
}
