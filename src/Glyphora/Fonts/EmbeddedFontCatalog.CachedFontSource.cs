/*
 * Serves a packed font by unpacking it into a cache file and opening leases on that. Open first
 * tries a file source that is still alive, then under sourceGate an in-memory copy, the file
 * source again, and at last EnsureExtracted, which fetches a missing payload and decompresses it.
 * Packed and unpacked files both go through Publish, which writes to a temporary name before the
 * final one.
 */
namespace Halvane;

static partial class EmbeddedFontCatalog
{
    /// <summary>Where packed fonts lie: among the program's files, or in a folder.</summary>
    readonly record struct SourceLocation(string Root, bool AndroidAsset)
    {
        public static SourceLocation PackagedAndroid(string root) => new(root, true);
        public static SourceLocation FromDirectory(string folder) => new(Path.GetFullPath(folder), false);

        public Stream Open(string identity)
        {
            var name = identity + FontSourceId.PayloadExtension;
            return AndroidAsset
                ? Zstd.OpenAndroidAsset($"{Root}/{name}")
                : new FileStream(Path.Combine(Root, name), FileMode.Open, FileAccess.Read, FileShare.Read, StreamBufferSize, FileOptions.SequentialScan);
        }
    }

    /// <param name="fetchToken">0 for a font that comes with the program, else that of the payload which delivers it.</param>
    sealed class CachedFontSource(string sourceId, byte[] compressedSha256, int rawLength, SourceLocation location, string cacheRoot, int fetchToken)
        : FontSource
    {
        readonly Lock sourceGate = new();
        readonly string finalPath = Path.Combine(cacheRoot, sourceId + ".sfnt");
        readonly string compressedPath = Path.Combine(cacheRoot, sourceId + FontSourceId.PayloadExtension);
        /// <summary>
        /// Weak, so this field does not keep the file source alive; once it is collected, Open
        /// makes another from the cache file.
        /// </summary>
        volatile WeakReference<FileFontSource>? extracted;
        /// <summary>Where the cache can't be written or read in place. Without a font the program could not even say so.</summary>
        ArrayFontSource? inMemory;

        public override string Identity => "embedded:" + sourceId;
        public override int Length => rawLength;
        public override long OwnedByteCount => inMemory?.OwnedByteCount ?? 0;

        public bool IsPackaged => fetchToken == 0;
        /// <summary>
        /// A delivered font needs an unpacked file of the expected length or a packed file, whose
        /// content is not examined here.
        /// </summary>
        public bool HasBacking => fetchToken == 0 || FontFileCache.FileHasLength(finalPath, rawLength) || File.Exists(compressedPath);

        public bool Matches(string identity, int length) => identity == sourceId && length == rawLength;

        public void RequireLength(int length)
        {
            if (length != rawLength) throw new InvalidDataException($"Glyphora font source '{sourceId}' has conflicting raw lengths.");
        }

        /// <summary>
        /// Has no in-memory fallback, unlike Open: the caller needs a path, so a failure to write
        /// the cache is thrown.
        /// </summary>
        public string ExtractFile()
        {
            lock (sourceGate) EnsureExtracted();
            return finalPath;
        }

        public override FontBackingLease Open()
        {
            if (TryGetExtracted(out var source)) return source.Open();
            lock (sourceGate)
            {
                if (inMemory is not null) return inMemory.Open();
                // Asked again under the lock, because another thread may have unpacked the font
                // while this one waited.
                if (TryGetExtracted(out source)) return source.Open();
                try
                {
                    EnsureExtracted();
                    source = FileFontSource.OpenFile(finalPath);
                    var lease = source.Open();
                    // Stored only after the lease succeeded, so a source that fails to open is not
                    // remembered.
                    extracted = new(source);
                    return lease;
                }
                catch (Exception error)
                    when (IsPackaged && error is (IOException and not EndOfStreamException) or UnauthorizedAccessException or InvalidOperationException)
                {
                    // Reached by packaged fonts only, whose packed bytes can be read from the
                    // program again. Later calls find the copy and skip the disk.
                    // InvalidDataException and EndOfStreamException, the signs of damaged data,
                    // pass through to the caller.
                    return (inMemory = UnpackInMemory()).Open();
                }
            }
        }

        bool TryGetExtracted([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out FileFontSource? source)
        {
            source = null;
            return extracted is { } reference && reference.TryGetTarget(out source);
        }

        ArrayFontSource UnpackInMemory()
        {
            using var stream = location.Open(sourceId);
            var packed = new byte[stream.Length];
            stream.ReadExactly(packed);
            return new(Zstd.Decompress(packed)!);
        }

        void EnsureExtracted()
        {
            // An existing file is accepted by its length alone, without unpacking again.
            if (FontFileCache.FileHasLength(finalPath, rawLength)) return;
            if (fetchToken != 0 && !File.Exists(compressedPath))
            {
                if (!MainThread.IsCurrent)
                    throw new InvalidOperationException(
                        $"Embedded font source '{sourceId}' is not cached yet and its payload can only be fetched on the main thread. "
                        + "The first use of a freshly delivered font must reach the main thread once.");
                FetchPayload(fetchToken);
                // FetchPayload returns nothing, so the packed file's presence is what tells
                // success.
                if (!File.Exists(compressedPath))
                    throw new InvalidOperationException($"Fetching the payload of embedded font source '{sourceId}' produced no cache entry.");
            }
            try
            {
                using var stream = location.Open(sourceId);
                Publish(finalPath, rawLength, temporary => Zstd.DecompressStreamToFile(stream, temporary, rawLength, compressedSha256));
            }
            catch (Exception error) when (!IsPackaged && error is InvalidDataException or EndOfStreamException)
            {
                // The stream is already disposed when this runs, so it does not hold the file open
                // during the delete.
                File.Delete(compressedPath); // It was delivered damaged: the next use fetches it anew.
                throw;
            }
        }

        /// <summary>Fetches the packed file ahead of time. What goes wrong shows when the font is opened.</summary>
        public void Prefetch()
        {
            try
            {
                // Packaged sources always have backing, so FetchPayload is never called with token
                // 0 here.
                if (!HasBacking) FetchPayload(fetchToken);
            }
            catch (Exception error)
            {
                CatZones.fontProvider.Meow(error.Message);
            }
        }

        /// <summary>Keeps a delivered file, unless there is one already. It is checked when it is unpacked.</summary>
        public void AdoptCompressed(byte[] data)
        {
            // True for packaged fonts as well, so bytes delivered for one of them are ignored.
            if (HasBacking) return;
            Publish(compressedPath, data.Length, temporary =>
            {
                using var file = new FileStream(temporary, FileMode.CreateNew, FileAccess.Write, FileShare.None, StreamBufferSize, FileOptions.SequentialScan);
                file.Write(data);
                // Forces the bytes to disk before Publish gives them their final name.
                file.Flush(flushToDisk: true);
            });
        }

        void Publish(string path, long length, Action<string> write)
        {
            Directory.CreateDirectory(cacheRoot);
            // The GUID keeps simultaneous writers of the same font from sharing a temporary file.
            var temporary = Path.Combine(cacheRoot, $"{sourceId}.{Guid.NewGuid():N}.tmp");
            try
            {
                write(temporary);
                FontFileCache.PublishTemporaryFile(temporary, path, length, sourceId);
            }
            finally
            {
                // File.Delete ignores a missing file, so this removes the leftovers of a failed
                // write and does nothing if the file was moved.
                File.Delete(temporary);
            }
        }
    }
}
