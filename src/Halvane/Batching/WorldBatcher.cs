/*
 * Copies the meshes of registered world sources into shared shards, grouped by BatchKey so that
 * only sources sorted alike meet in one mesh. Activate registers a source, Capture takes its mesh
 * and Deactivate lets it go; the methods that announce a change update its slot and mark or move
 * its entries. Flush then follows moved nodes, drops destroyed components, rechecks some keys and
 * has the shards write. A slot lists its entries, an entry knows its shard, and released entries
 * wait in a pool for reuse. The rendering loop flushes the shared instance; another instance needs
 * its own calls of Flush.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Draws the meshes of many components in the world as few ones. Those that are sorted alike share meshes of a bounded size; the batcher keeps copies
/// of them and writes only what changes.
/// </summary>
public sealed class WorldBatcher
{
    const int SharedShardVertices = 16384;
    const int LeastShardVertices = 64;

    /// <summary>How many sources are checked in a frame for a new sorting that they have not announced.</summary>
    const int ContextSweepBudget = 64;

    const string SceneRootName = "-_HVWBRoot_-";

    static WorldBatcher? shared;

    readonly Dictionary<IWorldBatchSource, BatchSlot> slots = [];
    readonly List<BatchSlot> tracked = [];
    readonly Dictionary<BatchKey, List<BatchShard>> groups = [];
    readonly Dictionary<Scene, Node> sceneRoots = [];
    /// <summary>
    /// How many undisposed results of Suppress hide a source. The count doesn't depend on
    /// registration, so a source stays hidden when it is deactivated and activated again.
    /// </summary>
    readonly Dictionary<IWorldBatchSource, int> suppressions = [];
    readonly List<BatchSegment> captured = [];
    readonly Stack<BatchEntry> spareEntries = [];
    readonly List<BatchKey> emptyKeys = [];
    int sweepCursor;
    /// <summary>
    /// One counter for all sources, raised by each capture and clearing, so no two of these changes
    /// get the same number.
    /// </summary>
    ulong geometryRevision;

    /// <summary>
    /// Runs once, when the class is first used, so the loop calls UploadShared a single time
    /// however many batchers there are.
    /// </summary>
    static WorldBatcher() => CoreLoop.Rendering.Add(UploadShared);

    public WorldBatcher(int shardTargetVertexCount) => ShardTargetVertexCount = shardTargetVertexCount;

    /// <summary>Raised before each camera draws: the last moment for sources to change, and the first to read what they gave.</summary>
    public static event Action? Preparing, Prepared;

    public static WorldBatcher Shared => shared ??= new(SharedShardVertices);

    /// <summary>A mesh takes no more pieces once it has so many vertices.</summary>
    public int ShardTargetVertexCount { get; set => field = Math.Max(value, LeastShardVertices); }

    public void Activate(IWorldBatchSource source)
    {
        if (source is not Component { IsDestroyed: false } component || slots.ContainsKey(source)) return;
        // Nothing is drawn yet: the slot has no entries before the first Capture.
        var slot = new BatchSlot(source) { matrix = component.Node.LocalToWorld };
        slots.Add(source, slot);
        tracked.Add(slot);
    }

    public void Deactivate(IWorldBatchSource source)
    {
        if (slots.Remove(source, out var slot)) Drop(slot);
    }

    /// <summary>Takes the source's mesh anew.</summary>
    public void Capture(IWorldBatchSource source)
    {
        if (Find(source) is not { } slot) return;
        captured.Clear();
        source.Collect(captured);
        // These three steps work on the old list of entries and so come before the swap below.
        // Retained pieces are carried over without being written anew, and would otherwise miss a
        // new key, visibility or opacity.
        Remap(slot);
        ApplySuppression(slot);
        ApplyOpacity(slot);
        slot.revision = ++geometryRevision;

        (slot.entries, slot.previous) = (slot.previous, slot.entries);
        var cursor = 0;
        foreach (ref readonly var segment in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(captured))
        {
            if (!segment.retained && !(segment.vertexCount > 0 && segment.triangleCount > 0 && EngineObject.Exists(segment.material))) continue;
            var entry = TakePrevious(slot, ref cursor, segment);
            // A retained piece brings no data, so without an earlier copy there is nothing to
            // draw.
            if (segment.retained && entry is null) continue;
            if (!segment.retained) entry = Update(slot, entry, segment);
            entry!.order = slot.entries.Count;
            slot.entries.Add(entry);
        }
        // What is left found no match in the new mesh; the matched entries have been replaced by
        // null.
        foreach (var left in slot.previous)
            if (left is not null) Release(left);
        slot.previous.Clear();
        captured.Clear();
        // Comes last so that the mark reaches the list that was just filled.
        FollowMatrix(slot);
    }

    /// <summary>The source has nothing to draw any more.</summary>
    public void ClearRenderData(IWorldBatchSource source)
    {
        if (Find(source) is not { entries.Count: > 0 } slot) return;
        ReleaseEntries(slot);
        slot.revision = ++geometryRevision;
    }

    /// <summary>The source may be sorted otherwise.</summary>
    public void ContextChanged(IWorldBatchSource source)
    {
        if (Find(source) is { } slot) Remap(slot);
    }

    public void SuppressionChanged(IWorldBatchSource source)
    {
        if (Find(source) is { } slot) ApplySuppression(slot);
    }

    public void OpacityChanged(IWorldBatchSource source)
    {
        if (Find(source) is { } slot) ApplyOpacity(slot);
    }

    /// <summary>Hides a source until the result is disposed.</summary>
    public IDisposable Suppress(IWorldBatchSource source)
    {
        if (source is not Component { IsDestroyed: false }) throw new ArgumentNullException(nameof(source));
        // Calls add up: after two of them the count is 2, and disposing one result leaves the
        // source hidden.
        suppressions[source] = suppressions.GetValueOrDefault(source) + 1;
        SuppressionChanged(source);
        return new Suppression(this, source);
    }

    public bool IsSuppressed(IWorldBatchSource source) => source.RenderSuppressed || suppressions.ContainsKey(source);

    /// <summary>Changes whenever the source's mesh may have; null for a source that isn't known.</summary>
    public ulong? GeometryRevision(IWorldBatchSource source) => slots.TryGetValue(source, out var slot) ? slot.revision : null;

    /// <summary>Shows the pieces of a source's mesh, which must not be kept.</summary>
    public void VisitGeometry(IWorldBatchSource source, Action<BatchSegment> visitor)
    {
        ArgumentNullException.ThrowIfNull(visitor);
        if (!slots.TryGetValue(source, out var slot)) throw new InvalidOperationException("The world source is not registered with this batcher.");
        foreach (var entry in slot.entries) visitor(entry.ToSegment());
    }

    /// <summary>Brings the meshes up to date.</summary>
    public void Flush()
    {
        // Runs backwards because Deactivate takes the slot out of this list.
        for (var i = tracked.Count - 1; i >= 0; i--)
        {
            if (!tracked[i].component.IsDestroyed) FollowMatrix(tracked[i]);
            else Deactivate(tracked[i].source);
        }
        // The cursor goes on where the last Flush stopped: of 100 sources the first checks 0 to
        // 63, the next 64 to 99 and then 0 to 27. With fewer than 64, each is checked once.
        for (var i = Math.Min(tracked.Count, ContextSweepBudget); i > 0; i--)
        {
            if (sweepCursor >= tracked.Count) sweepCursor = 0;
            Remap(tracked[sweepCursor++]);
        }
        FlushGroups();
    }

    static void UploadShared()
    {
        // Both events come before the flush, so what their handlers capture reaches the meshes in
        // this same call.
        Preparing?.Invoke();
        Prepared?.Invoke();
        shared?.Flush();
    }

    /// <summary>
    /// Rounds to the nearest byte and takes NaN as 0: an opacity of 0.5 gives 127.5 + 0.5 = 128. A
    /// change too small to alter the byte causes no writing.
    /// </summary>
    static byte OpacityOf(IWorldBatchSource source) => (byte)(Math.Clamp(float.IsNaN(source.Opacity) ? 0 : source.Opacity, 0, 1) * 255 + 0.5f);

    static BatchKey KeyOf(BatchSlot slot)
    {
        var (source, node) = (slot.source, slot.component.Node);
        return new(source.SortingLayerID, source.SortingOrder, SortingGroup.Above(node), source.BatchGroupId, node.Layer, node.Scene, source.CastShadows);
    }

    BatchSlot? Find(IWorldBatchSource source) => source is Component { IsDestroyed: false } ? slots.GetValueOrDefault(source) : null;

    void Drop(BatchSlot slot)
    {
        ReleaseEntries(slot);
        tracked.Remove(slot);
    }

    void ReleaseEntries(BatchSlot slot)
    {
        foreach (var entry in slot.entries) Release(entry);
        slot.entries.Clear();
    }

    void Release(BatchEntry entry)
    {
        // Leaving the shard comes first, since Remove reads the entry's vertex count and dirty
        // bits, which Return gives up.
        entry.shard?.Remove(entry);
        entry.Return();
        spareEntries.Push(entry);
    }

    /// <summary>
    /// Walks the old entries and the new pieces side by side, which needs both in ascending order.
    /// With (0,0), (1,0), (3,0) in the old list, (1,0) passes the first and takes the second; (2,0)
    /// then meets (3,0), gets null and leaves the cursor there. Passed entries stay in the list for
    /// Capture to release.
    /// </summary>
    static BatchEntry? TakePrevious(BatchSlot slot, ref int cursor, in BatchSegment wanted)
    {
        for (; cursor < slot.previous.Count; cursor++)
        {
            var entry = slot.previous[cursor];
            var order = (entry.sequence, entry.sortIndex).CompareTo((wanted.sequence, wanted.sortIndex));
            if (order > 0) return null;
            if (order < 0) continue;
            slot.previous[cursor++] = null!;
            return entry;
        }
        return null;
    }

    /// <summary>Keeps the piece's place in the mesh if it can.</summary>
    BatchEntry Update(BatchSlot slot, BatchEntry? entry, in BatchSegment segment)
    {
        // With the same layout the new data fits the old ranges, so only the channels that Take
        // finds different are written.
        if (entry is { shard: not null } && entry.HasLayoutOf(segment))
        {
            entry.shard.MarkDirty(entry, entry.Take(segment));
            return entry;
        }
        // An entry that no longer fits leaves its shard before Take changes the vertex count that
        // the shard will subtract.
        if (entry is null) (entry = spareEntries.TryPop(out var spare) ? spare : new()).slot = slot;
        else entry.shard?.Remove(entry);
        entry.Take(segment);
        Place(slot, entry);
        return entry;
    }

    void Place(BatchSlot slot, BatchEntry entry)
    {
        // Room is looked at only when a shard is chosen. Later pieces of the source follow into
        // the same one, even past the target count.
        if (slot.shard is not { IsReleased: false } || slot.shard.Key != slot.key) slot.shard = SelectShard(slot.key, entry.VertexCount);
        slot.shard?.Add(entry);
    }

    BatchShard? SelectShard(in BatchKey key, int vertexCount)
    {
        if (!groups.TryGetValue(key, out var shards)) groups.Add(key, shards = []);
        // The first mesh with room wins: at a target of 16384, one with 16000 vertices takes 384
        // more but not 400. If none has room, a new one takes the piece, however large it is.
        foreach (var shard in shards)
            if (shard.VertexCount + vertexCount <= ShardTargetVertexCount) return shard;
        // Without a sorting group or a scene there is no node to hang a mesh on. The piece then
        // has no shard until a later capture or a new key places it.
        if ((key.Group?.Node ?? RootOf(key.Scene)) is not { } parent) return null;
        var added = new BatchShard(key, parent);
        shards.Add(added);
        return added;
    }

    Node? RootOf(Scene? scene)
    {
        if (scene is null) return null;
        if (sceneRoots.TryGetValue(scene, out var root) && EngineObject.Exists(root)) return root;
        root = new(SceneRootName) { HideFlags = HideFlags.HiddenAndNotSaved };
        scene.Add(root);
        return sceneRoots[scene] = root;
    }

    void Remap(BatchSlot slot)
    {
        // An unchanged key isn't enough to stop here: if the shard was released, as when its
        // parent was destroyed, the entries lie in no mesh and need a new place.
        if (KeyOf(slot) is var key && key == slot.key && slot.shard is not { IsReleased: true }) return;
        slot.key = key;
        slot.shard = null;
        foreach (var entry in slot.entries)
        {
            entry.shard?.Remove(entry);
            Place(slot, entry);
        }
    }

    void ApplySuppression(BatchSlot slot)
    {
        var isSuppressed = IsSuppressed(slot.source);
        if (isSuppressed == slot.isSuppressed) return;
        slot.isSuppressed = isSuppressed;
        MarkDirty(slot, BatchChannels.Indices);
    }

    static void ApplyOpacity(BatchSlot slot)
    {
        var opacity = OpacityOf(slot.source);
        if (opacity == slot.opacity) return;
        slot.opacity = opacity;
        MarkDirty(slot, BatchChannels.Colors);
    }

    static void FollowMatrix(BatchSlot slot)
    {
        ref readonly var matrix = ref slot.component.Node.LocalToWorld;
        if (matrix == slot.matrix) return;
        slot.matrix = matrix;
        MarkDirty(slot, BatchChannels.Positions);
    }

    static void MarkDirty(BatchSlot slot, BatchChannels channels)
    {
        // Entries without a shard are passed over; once they are placed, the rebuild writes them
        // whole.
        foreach (var entry in slot.entries) entry.shard?.MarkDirty(entry, channels);
    }

    void FlushGroups()
    {
        foreach (var (key, shards) in groups)
        {
            for (var i = shards.Count - 1; i >= 0; i--)
            {
                // Finished shards go before the others are flushed, so none is written under a
                // destroyed parent.
                if (!shards[i].IsOver) continue;
                shards[i].Release();
                shards.RemoveAt(i);
            }
            if (shards.Count == 0) emptyKeys.Add(key);
            foreach (var shard in shards) shard.Flush();
        }
        foreach (var key in emptyKeys) groups.Remove(key);
        emptyKeys.Clear();
        // By now each remaining shard has made its node, so a root without children has no mesh to
        // hold.
        ForgetRoots();
    }

    /// <summary>Lets go of the scenes that are gone, and of those in which nothing is left to draw.</summary>
    void ForgetRoots()
    {
        foreach (var (scene, root) in sceneRoots)
        {
            if (!root.IsDestroyed && root.Children.Count > 0) continue;
            root.Destroy();
            sceneRoots.Remove(scene);
        }
    }

    sealed class Suppression(WorldBatcher batcher, IWorldBatchSource source) : IDisposable
    {
        WorldBatcher? owner = batcher;

        public void Dispose()
        {
            // A second Dispose does nothing, so one result can't use up the count of another.
            if (owner is not { } batcher) return;
            owner = null;
            // IsSuppressed only asks whether the key is there, so it has to go when the count
            // reaches 0.
            if (--batcher.suppressions[source] == 0) batcher.suppressions.Remove(source);
            batcher.SuppressionChanged(source);
        }
    }
}
