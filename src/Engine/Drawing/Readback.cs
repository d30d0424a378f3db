namespace Zarnock.Engine.Drawing;

/// <summary>Texels on their way back from the graphics card, once it has finished what was asked of it before.</summary>
public abstract class Readback : IDisposable
{
    public abstract bool IsDone { get; }

    /// <summary>True when the content got lost on the way. It counts as done.</summary>
    public bool HasError { get; protected set; }

    /// <summary>Empty until <see cref="IsDone"/>.</summary>
    public ReadOnlySpan<byte> Pixels => IsDone && !HasError ? Bytes : default;

    protected byte[] Bytes { get; init; } = [];

    /// <summary>Blocks until done; pushes the card to get on with it.</summary>
    public abstract void Wait();

    public virtual void Dispose() { }
}
