using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine;

/// <summary>
/// Something with an identity and an end: nodes, components, assets, GPU resources.
/// A destroyed object can still be read, so <c>==</c> keeps meaning "the same object": ask <see cref="Exists"/> whether it is alive.
/// </summary>
public abstract class EngineObject
{
    static int s_lastInstanceId;

    CancellationTokenSource? m_destroyed;

    protected EngineObject(string name = "") => Name = name;

    public virtual string Name { get; set; }

    public HideFlags HideFlags { get; set; }

    /// <summary>Unique within the process, never reused.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref s_lastInstanceId);

    public bool IsDestroyed { get; private set; }

    /// <summary>Cancelled when the object is destroyed, so that what it waits for ends with it.</summary>
    public CancellationToken DestroyToken
    {
        get
        {
            if (m_destroyed is not null) return m_destroyed.Token;
            if (IsDestroyed) return new CancellationToken(canceled: true);
            m_destroyed = new CancellationTokenSource();
            return m_destroyed.Token;
        }
    }

    /// <summary>Ends the object when this frame is over; until then it goes on as it is.</summary>
    public void Destroy()
    {
        if (!IsDestroyed) Lifecycle.DestroyLater(this);
    }

    /// <summary>Ends the object at once.</summary>
    public void DestroyNow()
    {
        if (!IsDestroyed) End();
    }

    /// <summary>The object is about to end: its last chance to let go of what it holds.</summary>
    protected virtual void OnDestroyed() { }

    private protected virtual void End()
    {
        Lifecycle.Call(this, static o => o.OnDestroyed());
        MarkDestroyed();
    }

    internal void MarkDestroyed()
    {
        IsDestroyed = true;
        if (m_destroyed is not null) Lifecycle.Call(this, static o => o.m_destroyed!.Cancel());
    }

    /// <summary>False for null and for a destroyed object, also through an interface reference.</summary>
    public static bool Exists([NotNullWhen(true)] object? value) => value is not null && value is not EngineObject { IsDestroyed: true };

    public override string ToString() => $"{Name} ({GetType().Name})";
}
