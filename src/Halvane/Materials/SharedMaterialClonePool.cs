using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Changed copies of materials, one for each key however many draw with it. A copy follows its source each time it is bound, and goes some frames
/// after its last holder let go. Main thread only.
/// </summary>
public abstract class SharedMaterialClonePool<TKey> : ISharedMaterialClonePool where TKey : notnull
{
    const int SweepInterval = 300, GraceFrames = 300;

    readonly Dictionary<TKey, Entry> entries = [];
    readonly List<TKey> sweepScratch = [];
    /// <summary>Still held, but no longer what their key stands for.</summary>
    readonly List<Entry> orphans = [];
    int lastMaintenanceFrame = -1;

    protected SharedMaterialClonePool() => SharedMaterialClonePools.Register(this);

    sealed class Entry(Material runtime, EngineObject keySource)
    {
        public readonly Material runtime = runtime;
        public readonly EngineObject keySource = keySource;
        public int refCount = 1;
        public int idleSinceFrame;
    }

    /// <summary>Null when no copy can be made.</summary>
    protected abstract Material? CreateClone(in TKey key, EngineObject source);

    /// <summary>Brings a copy up to date.</summary>
    protected virtual void OnRebind(Material runtime, in TKey key, EngineObject source) { }

    /// <summary>The copy for a key, to be given back with <see cref="Release"/>.</summary>
    public Material? Acquire(in TKey key, EngineObject? source)
    {
        if (!EngineObject.Exists(source)) return null;
        if (entries.TryGetValue(key, out var entry) && EngineObject.Exists(entry.runtime) && entry.keySource == source)
        {
            OnRebind(entry.runtime, key, source);
            entry.refCount++;
            return entry.runtime;
        }
        if (CreateClone(key, source) is not { } clone) return null;
        try
        {
            OnRebind(clone, key, source);
        }
        catch
        {
            clone.Destroy();
            throw;
        }
        if (entry is not null) Detach(entry);
        entries[key] = new Entry(clone, source);
        return clone;
    }

    /// <summary>Brings a held copy up to date. False when it isn't the one for this key and source any more.</summary>
    public bool TryRebind(in TKey key, EngineObject? source, Material held)
    {
        if (!EngineObject.Exists(source) || !entries.TryGetValue(key, out var entry) || !EngineObject.Exists(entry.runtime)
            || entry.keySource != source || entry.runtime != held)
            return false;
        OnRebind(held, key, source);
        return true;
    }

    public void Release(in TKey key, Material? held)
    {
        if (entries.TryGetValue(key, out var entry) && entry.runtime == held)
        {
            if (entry.refCount > 0 && --entry.refCount == 0) entry.idleSinceFrame = CoreLoop.Frame;
            return;
        }
        var index = orphans.FindIndex(orphan => orphan.runtime == held);
        if (index < 0 || --orphans[index].refCount > 0) return;
        orphans[index].runtime.Destroy();
        orphans.RemoveAt(index);
    }

    public void MaintenanceTick(int frame)
    {
        if (frame == lastMaintenanceFrame) return;
        lastMaintenanceFrame = frame;
        if (frame % SweepInterval == 0) Sweep(frame, GraceFrames);
    }

    /// <summary>Destroys copies that nobody has held for so many frames, or whose source is gone.</summary>
    public void Sweep(int frame, int graceFrames)
    {
        for (var i = orphans.Count - 1; i >= 0; i--)
        {
            if (orphans[i].refCount > 0 && !orphans[i].runtime.IsDestroyed) continue;
            orphans[i].runtime.Destroy();
            orphans.RemoveAt(i);
        }
        sweepScratch.Clear();
        foreach (var (key, entry) in entries)
            if (entry.refCount == 0 && (entry.keySource.IsDestroyed || frame - entry.idleSinceFrame >= graceFrames)) sweepScratch.Add(key);
        foreach (var key in sweepScratch) RemoveEntry(key);
    }

    /// <summary>The next to ask for a copy of this source gets a new one.</summary>
    public void InvalidateBySource(EngineObject? source)
    {
        sweepScratch.Clear();
        foreach (var (key, entry) in entries)
            if (entry.keySource == source) sweepScratch.Add(key);
        foreach (var key in sweepScratch) RemoveEntry(key);
    }

    void RemoveEntry(TKey key)
    {
        entries.Remove(key, out var entry);
        Detach(entry!);
    }

    void Detach(Entry entry)
    {
        if (entry.refCount > 0) orphans.Add(entry);
        else entry.runtime.Destroy();
    }
}
