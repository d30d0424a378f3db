/*
 * Opens files packaged with an Android program through native calls and hands them out as
 * forward-only streams. InitializeAndroidAssetManager has to succeed first: it sets a flag that
 * OpenAndroidAsset checks before it asks native code for a handle. From then on the handle belongs
 * to the returned stream, which reads through it and closes it when it is disposed or finalized.
 */
using Zarnock.Engine.Assets;

namespace Halvane;

static unsafe partial class Zstd
{
    /// <summary>
    /// 0 until initialization has succeeded, then 1. Volatile, so that a thread that opens an asset
    /// sees what the main thread wrote.
    /// </summary>
    static volatile int androidAssetManagerInitialized;

    /// <summary>Binds the reader to the packaged files; needed once, before the first <see cref="OpenAndroidAsset"/>.</summary>
    public static void InitializeAndroidAssetManager()
    {
        if (!MainThread.IsCurrent)
            throw new InvalidOperationException("The Android AssetManager must be initialized on the engine's main thread.");
        var status = GlyphoraNative.gy_android_asset_manager_init(Folders.Content);
        // Only 1 counts as success; any other status throws before the flag is touched.
        if (status != 1) throw new InvalidOperationException($"Native Android AssetManager initialization failed with status {status}.");
        androidAssetManagerInitialized = 1;
    }

    public static AndroidAssetStream OpenAndroidAsset(string path)
    {
        if (string.IsNullOrWhiteSpace(path)) throw new ArgumentException("Android asset path is empty.", nameof(path));
        if (androidAssetManagerInitialized == 0) throw new InvalidOperationException("Android AssetManager has not been initialized.");
        var asset = GlyphoraNative.gy_android_asset_open(path, out var length);
        if (asset == 0) throw new FileNotFoundException("Android packaged asset was not found.", path);
        if (length >= 0) return new AndroidAssetStream(asset, length);
        // No stream owns the handle yet, so it has to be closed here or it would leak.
        GlyphoraNative.gy_android_asset_close(asset);
        throw new IOException($"Android packaged asset '{path}' has an invalid length.");
    }

    /// <summary>Reads one packaged file from front to end.</summary>
    public sealed class AndroidAssetStream(nint asset, long length) : Stream
    {
        readonly Lock gate = new();
        /// <summary>
        /// Takes over the constructor's handle. 0 means closed: Read then throws and Dispose has
        /// nothing to close.
        /// </summary>
        nint asset = asset;
        long position;

        ~AndroidAssetStream() => Dispose(false);

        public override bool CanRead => true;
        public override bool CanSeek => false;
        public override bool CanWrite => false;
        public override long Length => length;

        public override long Position
        {
            get => position;
            set => throw new NotSupportedException();
        }

        public override int Read(byte[] buffer, int offset, int count)
        {
            ArgumentNullException.ThrowIfNull(buffer);
            // The casts turn negative numbers into huge ones, so one comparison checks both ends.
            // With a buffer of 10 and an offset of 4, a count of 7 exceeds the remaining 6 and
            // throws.
            if ((uint)offset > (uint)buffer.Length) throw new ArgumentOutOfRangeException(nameof(offset));
            if ((uint)count > (uint)(buffer.Length - offset)) throw new ArgumentOutOfRangeException(nameof(count));
            if (count == 0) return 0;
            // Dispose takes the same lock, so the handle cannot be closed while a native read is
            // using it.
            lock (gate)
            {
                ObjectDisposedException.ThrowIf(asset == 0, this);
                int read;
                fixed (byte* target = buffer) read = GlyphoraNative.gy_android_asset_read(asset, target + offset, count);
                if (read < 0) throw new IOException("Unable to read the Android packaged asset.");
                position += read;
                return read;
            }
        }

        protected override void Dispose(bool disposing)
        {
            lock (gate)
            {
                if (asset != 0) GlyphoraNative.gy_android_asset_close(asset);
                asset = 0;
            }
            base.Dispose(disposing);
        }

        public override void Flush() { }
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }
}
