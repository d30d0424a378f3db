/*
 * Lends audio sources to the manager and takes them back, making a new one when none is idle.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Sound;

namespace Zarnock.Game.App;

/// <summary>The sources that sounds play on, used again and again.</summary>
public sealed class PoolSources : Component
{
    /// <summary>
    /// Limits the idle sources, not those in play: when 20 sounds end with the pool empty, 16
    /// sources stay and 4 are destroyed.
    /// </summary>
    internal int m_maxPoolSize = 16;

    readonly Stack<AudioSource> m_pool = new();

    public AudioSource Take()
    {
        while (m_pool.TryPop(out var known))
        {
            // An idle source may have been destroyed while it lay here; it is dropped and the next
            // one tried.
            if (!Exists(known)) continue;
            known.Enabled = true;
            return known;
        }
        var source = new AudioSource();
        Node.Add(new Node("Pooled Audio Source") { source });
        return source;
    }

    public void Return(AudioSource source)
    {
        source.Enabled = false;
        if (m_pool.Count < m_maxPoolSize) m_pool.Push(source);
        else source.Node.Destroy();
    }
}
