namespace Zarnock.Engine.Drawing;

/// <summary>A mark in the card's work: passed when everything asked for before it is finished.</summary>
public abstract class GpuFence : IDisposable
{
    public abstract bool IsPassed { get; }

    public abstract void Wait();

    public virtual void Dispose() { }
}
