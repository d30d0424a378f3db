namespace Halvane;

/// <summary>The runtime of a font, made when it is first asked for.</summary>
sealed class FontRuntimeSlot : IDisposable
{
    static long lastIdentity;

    readonly Lock gate = new();
    Func<GlyphoraFont.Core?>? factory;
    GlyphoraFont.Core? runtime;
    volatile bool initialized;
    volatile bool disposed;

    public FontRuntimeSlot(Func<GlyphoraFont.Core?> factory)
    {
        ArgumentNullException.ThrowIfNull(factory);
        this.factory = factory;
        identity = NextIdentity();
    }

    /// <summary>A slot around a runtime that exists already.</summary>
    public FontRuntimeSlot(GlyphoraFont.Core? runtime)
    {
        this.runtime = runtime;
        initialized = true;
        identity = runtime?.identity ?? 0;
    }

    /// <summary>Unique among all slots and runtimes of the process.</summary>
    public readonly long identity;

    public static long NextIdentity() => Interlocked.Increment(ref lastIdentity);

    public bool IsMaterialized => initialized;
    public GlyphoraFont.Core? ExistingRuntime => Volatile.Read(ref runtime);

    /// <summary>A factory that answers null leaves the slot without a runtime for good; one that throws is asked again.</summary>
    public GlyphoraFont.Core? Runtime
    {
        get
        {
            ThrowIfDisposed();
            if (initialized) return runtime;
            lock (gate)
            {
                ThrowIfDisposed();
                if (initialized) return runtime;
                runtime = factory!();
                factory = null;
                initialized = true;
                return runtime;
            }
        }
    }

    /// <summary>Has an effect only while the runtime doesn't exist.</summary>
    public void ReplaceFactory(Func<GlyphoraFont.Core?> value)
    {
        ArgumentNullException.ThrowIfNull(value);
        lock (gate)
        {
            ThrowIfDisposed();
            if (!initialized) factory = value;
        }
    }

    public void Dispose()
    {
        GlyphoraFont.Core? taken;
        lock (gate)
        {
            if (disposed) return;
            disposed = true;
            (taken, runtime, factory) = (runtime, null, null);
            initialized = true;
        }
        taken?.Dispose();
    }

    void ThrowIfDisposed()
    {
        if (disposed) throw new ObjectDisposedException(nameof(FontRuntimeSlot));
    }
}
