using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>
/// Finds the packed font file of a font asset: among those that come with the program, or with content that comes later. A font is unpacked
/// once, into the cache, and read in place from there.
/// </summary>
static partial class EmbeddedFontCatalog
{
    const string PackagedRoot = "Glyphora/Fonts";
    const int StreamBufferSize = 65536;

    static readonly Lock gate = new();
    static readonly Dictionary<int, CachedFontSource> entries = [];
    /// <summary>By identity: one font may have several tokens.</summary>
    static readonly Dictionary<string, CachedFontSource> sources = new(StringComparer.Ordinal);
    /// <summary>Sources whose file is still to be had from the content, which only the main thread can do.</summary>
    static readonly List<CachedFontSource> unfetched = [];
    static volatile bool initialized;
    static bool fetchScheduled, packagedCatalogFound;
    /// <summary>Somebody looked for fonts before these were known.</summary>
    static volatile bool wasMissed;
    static string cacheRoot = "";

    public static void InitializeBeforeScenes() => EnsureInitialized();

    static void EnsureInitialized()
    {
        if (initialized) return;
        if (!MainThread.IsCurrent)
            throw new InvalidOperationException("The embedded font catalog was accessed before its main-thread initialization.");
        lock (gate)
        {
            if (initialized) return;
            cacheRoot = Path.Combine(Folders.Cache, "Glyphora", "Fonts", "v1");
            Zstd.InitializeAndroidAssetManager();
            try
            {
                using var stream = Zstd.OpenAndroidAsset($"{PackagedRoot}/{FontSourceId.CatalogFileName}");
                RegisterLocked(stream, SourceLocation.PackagedAndroid(PackagedRoot));
                packagedCatalogFound = true;
            }
            catch (FileNotFoundException)
            {
                // A program without packed fonts.
            }
            initialized = true;
        }
        if (wasMissed) MainThread.Post(SystemFont.Reset);
        wasMissed = false;
    }

    /// <summary>Forgets everything, so that another content folder is looked at.</summary>
    internal static void Reset()
    {
        lock (gate)
        {
            entries.Clear();
            sources.Clear();
            unfetched.Clear();
            initialized = fetchScheduled = packagedCatalogFound = false;
        }
    }

    /// <summary>All rows of a catalog, or none when one contradicts what is known.</summary>
    static void RegisterLocked(Stream catalog, SourceLocation location)
    {
        var newSources = new Dictionary<string, CachedFontSource>(StringComparer.Ordinal);
        var newEntries = new Dictionary<int, CachedFontSource>();
        foreach (var row in FontSourceId.ReadCatalog(catalog))
        {
            var id = FontSourceId.ToHex(row.SourceHash);
            if (sources.TryGetValue(id, out var source) || newSources.TryGetValue(id, out source)) source.RequireLength(row.RawLength);
            else newSources[id] = source = new CachedFontSource(id, row.SourceHash, row.RawLength, location, cacheRoot, 0);
            if ((entries.TryGetValue(row.Token, out var known) || newEntries.TryGetValue(row.Token, out known)) && known != source)
                throw DifferentPayloads(row.Token);
            newEntries[row.Token] = source;
        }
        foreach (var (id, source) in newSources) sources.Add(id, source);
        foreach (var (token, source) in newEntries) entries[token] = source;
    }

    /// <summary>The font file that an asset names by its hash.</summary>
    public static FontSource Resolve(int token, byte[]? sourceHash, int rawLength)
    {
        EnsureInitialized();
        lock (gate)
        {
            var hasIdentity = sourceHash is { Length: FontSourceId.Size };
            if (entries.TryGetValue(token, out var known))
                return hasIdentity && !known.Matches(FontSourceId.ToHex(sourceHash!), rawLength) ? throw DifferentPayloads(token) : known;
            if (!hasIdentity || rawLength < 1)
                throw new InvalidOperationException(
                    $"Embedded font source {token} carries no payload identity and the packaged catalog "
                    + (packagedCatalogFound ? "does not list it" : $"is absent from '{PackagedRoot}'")
                    + ". The asset predates its payload migration or was built without one.");

            var source = entries[token] = GetOrAddSourceLocked(token, sourceHash!, rawLength);
            if (source.HasBacking) return source;
            unfetched.Add(source);
            if (!fetchScheduled) MainThread.Post(FetchResolved);
            fetchScheduled = true;
            return source;
        }
    }

    static CachedFontSource GetOrAddSourceLocked(int token, byte[] sourceHash, int rawLength)
    {
        var id = FontSourceId.ToHex(sourceHash);
        if (sources.TryGetValue(id, out var source)) source.RequireLength(rawLength);
        else sources[id] = source = new CachedFontSource(id, sourceHash, rawLength, SourceLocation.FromDirectory(cacheRoot), cacheRoot, token);
        return source;
    }

    /// <summary>The fonts that come with the program, as files. None before the program has started.</summary>
    public static IReadOnlyList<string> ExtractPackagedFonts()
    {
        if (!initialized && !MainThread.IsCurrent)
        {
            wasMissed = true;
            return [];
        }
        EnsureInitialized();
        CachedFontSource[] packaged;
        lock (gate) packaged = [.. sources.Values.Where(source => source.IsPackaged)];
        return [.. packaged.Select(source => source.ExtractFile())];
    }

    /// <summary>Fetches what is missing. The texts call it before they hand work to other threads.</summary>
    public static void FetchResolved()
    {
        if (!Volatile.Read(ref fetchScheduled)) return;
        CachedFontSource[] wanted;
        lock (gate)
        {
            fetchScheduled = false;
            wanted = [.. unfetched];
            unfetched.Clear();
        }
        foreach (var source in wanted) source.Prefetch();
    }

    static void FetchPayload(int token)
    {
        var address = FontSourceId.PayloadAddress(token);
        if (Resources.Load<GlyphoraFontPayload>(address) is not { } payload)
            throw new InvalidOperationException(
                $"No loaded content provides '{address}' for embedded font source {token}. The content delivering this font is unloaded, "
                + "or it was built without the Glyphora payload entry.");
        try
        {
            payload.Enable();
        }
        finally
        {
            payload.DestroyNow(); // so that the next try reads it anew
        }
    }

    /// <summary>Takes a packed font that came with other content.</summary>
    public static void RegisterPayload(int token, byte[]? sourceHash, int rawLength, byte[]? data)
    {
        if (token == 0) throw new InvalidDataException("A Glyphora font payload has an empty lookup token.");
        if (sourceHash is not { Length: FontSourceId.Size }) throw new InvalidDataException($"Glyphora font payload {token} has an invalid source identity.");
        if (rawLength < 1) throw new InvalidDataException($"Glyphora font payload {token} has an invalid raw length.");
        if (data is not { Length: > 0 }) throw new InvalidDataException($"Glyphora font payload {token} is empty.");

        EnsureInitialized();
        lock (gate)
        {
            if (entries.TryGetValue(token, out var source))
            {
                if (!source.Matches(FontSourceId.ToHex(sourceHash), rawLength)) throw DifferentPayloads(token);
            }
            else source = GetOrAddSourceLocked(token, sourceHash, rawLength);
            source.AdoptCompressed(data);
            entries[token] = source;
        }
    }

    static InvalidDataException DifferentPayloads(int token) => new($"Glyphora font lookup token {token} identifies different payloads.");
}
