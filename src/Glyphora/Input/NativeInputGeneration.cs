namespace Halvane;

/// <summary>The life of one back end. Its reporters outlast it, and refuse everything from then on.</summary>
sealed class NativeInputGeneration(INativeInputBackend backend) : IDisposable
{
    public INativeInputBackend Backend { get; } = backend;
    public bool IsAlive { get; private set; } = true;

    public void Dispose()
    {
        if (!IsAlive) return;
        try
        {
            Backend.Dispose();
        }
        finally
        {
            IsAlive = false;
        }
    }
}
