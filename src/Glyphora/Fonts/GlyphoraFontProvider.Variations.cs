/*
 * Gives a font at given fixed-point axis coordinates one negative font id while it is registered,
 * in static tables guarded by variationLock and shared through leases. RegisterVariationInstance
 * finds or creates the entry, makes the font known to this provider and takes a lease through
 * MarkVariationUsed. Between BeginVariationPass and the disposal of its VariationPass the provider
 * notes which ids are asked for; EndVariationPass gives back its leases on the rest. Entries
 * without leases stay for reuse until TrimVariationRegistrations evicts the longest unused.
 */
namespace Halvane;

// The instances of variable fonts in use, shared by all providers. One that nobody uses stays for a while.
partial class GlyphoraFontProvider
{
    sealed class VariationInstanceRegistration(GlyphoraFont.Core font, int[] ftCoords, HB.hb_variation_t[] hbVariations, int fontId, long registrationKey)
    {
        /// <summary>
        /// Weak, so that the static tables don't keep a font alive; lookup and eviction both have
        /// to cope with a target that is gone.
        /// </summary>
        public readonly WeakReference<GlyphoraFont.Core> font = new(font);
        public readonly int[] ftCoords = ftCoords;
        public readonly HB.hb_variation_t[] hbVariations = hbVariations;
        public readonly int fontId = fontId;
        public readonly long varHash48 = VariationAtlasId(fontId);
        /// <summary>
        /// Eviction needs it to find the right list in variationInstances, even when the font has
        /// been collected.
        /// </summary>
        public readonly long registrationKey = registrationKey;
        /// <summary>How many providers use it.</summary>
        public int leases;
        public long lastUse;
    }

    static readonly Dictionary<long, List<VariationInstanceRegistration>> variationInstances = [];
    static readonly Dictionary<int, VariationInstanceRegistration> variationInstancesById = [];
    static readonly Lock variationLock = new();
    static int inactiveVariationCapacity = 256;
    /// <summary>
    /// Equals the number of entries in variationInstancesById without leases. Code that adds or
    /// removes an entry, or moves its leases to or from 0, must adjust it under the same lock, or
    /// the trim evicts the wrong number.
    /// </summary>
    static int inactiveVariationCount;
    /// <summary>
    /// A counter, not a time: a larger lastUse means a more recent use.
    /// </summary>
    static long variationUseClock;
    static int nextVariationFontId = int.MinValue;

    /// <summary>
    /// Ids on which this provider holds a lease, one each however often they are asked for.
    /// </summary>
    readonly HashSet<int> activeVariationIds = [];
    readonly HashSet<int> usedVariationIds = [];
    readonly List<int> releasedVariationIds = [];

    /// <summary>How many instances that nobody uses are kept.</summary>
    public static int InactiveVariationCapacity
    {
        get
        {
            lock (variationLock) return inactiveVariationCapacity;
        }
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            lock (variationLock) inactiveVariationCapacity = value;
            TrimVariationRegistrations(aggressive: false);
        }
    }

    public static FontVariationMemoryStats VariationMemoryStats
    {
        get
        {
            lock (variationLock) return new(variationInstancesById.Count, variationInstancesById.Values.Count(one => one.leases > 0));
        }
    }

    /// <summary>
    /// The cast keeps the id's 32 bits and the sum lifts the result above the 32-bit range:
    /// -2147483647 gives 2147483649 + 4294967296 = 6442450945.
    /// </summary>
    static long VariationAtlasId(int fontId) => (uint)fontId + (1L << 32);

    /// <summary>
    /// Ids count up from int.MinValue + 1 and don't return to use after an eviction, so an old id
    /// can't come to mean another instance. Reaching the emoji font's id throws.
    /// </summary>
    static int AllocateVariationFontId()
    {
        var id = Interlocked.Increment(ref nextVariationFontId);
        return id < EmojiFont.FontId ? id : throw new InvalidOperationException("Glyphora variation identity space exhausted.");
    }

    /// <summary>
    /// FNV-1a over whole 32-bit words: the font's hash, then the fixed-point coordinates. Different
    /// instances can share a key, so the table holds lists and FindRegistration compares the
    /// coordinates themselves.
    /// </summary>
    static long ComputeVariationRegistrationKey(int fontId, float[] coordinates, int count)
    {
        const ulong prime = 1099511628211;
        var hash = (14695981039346656037 ^ (uint)fontId) * prime;
        for (var i = 0; i < count; i++) hash = (hash ^ (uint)FontVariation.ToFixed(coordinates[i])) * prime;
        return (long)hash;
    }

    static bool CoordinatesEqual(int[] fixedValues, float[] values, int count)
    {
        if (fixedValues.Length != count || values.Length < count) return false;
        for (var i = 0; i < count; i++)
            if (fixedValues[i] != FontVariation.ToFixed(values[i])) return false;
        return true;
    }

    /// <summary>
    /// Values needs at least as many entries as axes. The arrays handed out are the registration's
    /// own and shared by its users, so they must not be changed: later lookups compare against
    /// ftCoords.
    /// </summary>
    int RegisterVariationInstance(
        GlyphoraFont.Core font, float[] values, HB.hb_ot_var_axis_info_t[] axes, out long varHash48, out HB.hb_variation_t[] hbVariations, out int[] ftCoords)
    {
        var key = ComputeVariationRegistrationKey(font.FontDataHash, values, axes.Length);
        VariationInstanceRegistration? registration;
        lock (variationLock)
        {
            if (!variationInstances.TryGetValue(key, out var known)) variationInstances[key] = known = new(1);
            registration = FindRegistration(known, font, values, axes.Length);
            if (registration is null)
            {
                FontVariation.BuildInstanceArrays(values, axes, out var variations, out var coordinates);
                registration = new(font, coordinates, variations, AllocateVariationFontId(), key);
                known.Add(registration);
                variationInstancesById.Add(registration.fontId, registration);
                // A new entry has no lease yet and counts as unused until MarkVariationUsed below
                // takes one.
                inactiveVariationCount++;
            }
            registration.lastUse = ++variationUseClock;
        }
        RegisterFont(registration.fontId, font);
        MarkVariationUsed(registration.fontId);
        (varHash48, hbVariations, ftCoords) = (registration.varHash48, registration.hbVariations, registration.ftCoords);
        TrimVariationRegistrations(aggressive: false);
        return registration.fontId;
    }

    /// <summary>
    /// Needs variationLock held. Walking backwards lets RemoveAt drop entries of collected fonts
    /// without shifting those still to be visited. The owner is compared as well, since two font
    /// objects can have the same data hash.
    /// </summary>
    static VariationInstanceRegistration? FindRegistration(List<VariationInstanceRegistration> known, GlyphoraFont.Core font, float[] values, int count)
    {
        for (var i = known.Count - 1; i >= 0; i--)
        {
            var one = known[i];
            if (!one.font.TryGetTarget(out var owner))
            {
                known.RemoveAt(i);
                variationInstancesById.Remove(one.fontId);
                if (one.leases == 0) inactiveVariationCount--;
            }
            else if (owner == font && CoordinatesEqual(one.ftCoords, values, count)) return one;
        }
        return null;
    }

    /// <summary>Keeps an instance alive for this provider until a pass goes by without it.</summary>
    void MarkVariationUsed(int fontId)
    {
        usedVariationIds.Add(fontId);
        if (!activeVariationIds.Add(fontId)) return;
        lock (variationLock)
        {
            if (!variationInstancesById.TryGetValue(fontId, out var registration))
            {
                activeVariationIds.Remove(fontId);
                throw new InvalidOperationException($"Unknown variation fontId {fontId}.");
            }
            if (registration.leases++ == 0) inactiveVariationCount--;
            registration.lastUse = ++variationUseClock;
        }
    }

    /// <summary>
    /// An unknown id is ignored, because FindRegistration may already have dropped a leased entry
    /// whose font was collected. Setting lastUse here makes the age for eviction count from the
    /// release.
    /// </summary>
    static void ReleaseVariation(int fontId)
    {
        lock (variationLock)
        {
            if (!variationInstancesById.TryGetValue(fontId, out var registration) || registration.leases == 0) return;
            if (--registration.leases == 0) inactiveVariationCount++;
            registration.lastUse = ++variationUseClock;
        }
    }

    /// <summary>Brackets the choice of all fonts of a text: instances not asked for until its end are let go.</summary>
    public VariationPass BeginVariationPass()
    {
        usedVariationIds.Clear();
        lastInstance = null;
        return new VariationPass(this);
    }

    public readonly struct VariationPass(GlyphoraFontProvider provider) : IDisposable
    {
        public void Dispose() => provider.EndVariationPass();
    }

    /// <summary>
    /// With ids A and B active and only B asked for in this pass, A leaves the active set, its id
    /// no longer finds a font here, and its lease is returned.
    /// </summary>
    void EndVariationPass()
    {
        if (activeVariationIds.Count == 0) return;
        releasedVariationIds.Clear();
        foreach (var id in activeVariationIds)
            if (!usedVariationIds.Contains(id)) releasedVariationIds.Add(id);
        foreach (var id in releasedVariationIds)
        {
            activeVariationIds.Remove(id);
            fonts.TryRemove(id, out _);
            ReleaseVariation(id);
        }
        TrimVariationRegistrations(aggressive: false);
    }

    /// <summary>For when memory runs short: drops every instance that nobody uses.</summary>
    internal static void TrimUnusedVariations() => TrimVariationRegistrations(aggressive: true);

    static void TrimVariationRegistrations(bool aggressive)
    {
        VariationInstanceRegistration[] evicted;
        lock (variationLock)
        {
            // With 300 unused entries and a capacity of 256, the 44 with the lowest lastUse go; an
            // aggressive trim takes all 300.
            var excess = inactiveVariationCount - (aggressive ? 0 : inactiveVariationCapacity);
            if (excess <= 0) return;
            evicted = [.. variationInstancesById.Values.Where(one => one.leases == 0).OrderBy(one => one.lastUse).Take(excess)];
            foreach (var one in evicted)
            {
                variationInstancesById.Remove(one.fontId);
                var sameKey = variationInstances[one.registrationKey];
                sameKey.Remove(one);
                if (sameKey.Count == 0) variationInstances.Remove(one.registrationKey);
            }
            inactiveVariationCount -= evicted.Length;
            // Shrinks the tables only after a large eviction that removed at least as many entries
            // as remain: 300 evicted with 200 left does, 300 with 400 left doesn't.
            if (evicted.Length >= 256 && evicted.Length >= variationInstancesById.Count)
            {
                variationInstancesById.TrimExcess();
                variationInstances.TrimExcess();
            }
        }
        // Runs outside the lock, on entries that lookups can no longer find.
        foreach (var one in evicted)
        {
            if (!one.font.TryGetTarget(out var font)) continue;
            Shaper.RetireVariation(font, one.fontId);
            font.ClearVariation(one.varHash48);
        }
    }
}

/// <summary>Instances of variable fonts in this process, and how many of them texts use.</summary>
readonly record struct FontVariationMemoryStats(int RegistrationCount, int ActiveRegistrationCount);
