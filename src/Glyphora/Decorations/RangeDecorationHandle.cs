namespace Halvane;

/// <summary>One mesh behind or over a text. Nothing is made for it until the mesh is asked for.</summary>
sealed class RangeDecorationHandle(RangeDecorationHost host, RangeDecorationOrder order, int priority, int sequence) : IDisposable
{
    RangeDecorationHost? host = host;
    RangeDecorationRenderer? renderer;

    public RangeDecorationOrder Order => order;
    public int Priority { get; private set; } = priority;

    /// <summary>Decides between equal priorities.</summary>
    public int Rank { get; private set; }

    /// <summary>Of equal ranks, the older handle is drawn first.</summary>
    public int Sequence => sequence;

    public RangeDecorationMesh? ExistingMesh { get; private set; }

    public RangeDecorationMesh Mesh
    {
        get
        {
            if (ExistingMesh is not null) return ExistingMesh;
            ObjectDisposedException.ThrowIf(host is null, this);
            renderer = host.RendererFor(order);
            renderer.Add(this);
            return ExistingMesh = new();
        }
    }

    public void SetPriority(int value)
    {
        ObjectDisposedException.ThrowIf(host is null, this);
        if (value == Priority) return;
        Priority = value;
        renderer?.Resort(this);
    }

    public void SetRank(int value)
    {
        if (value == Rank) return;
        Rank = value;
        renderer?.Resort(this);
    }

    public void Clear()
    {
        if (ExistingMesh is not { IsEmpty: false }) return;
        ExistingMesh.Clear();
        MarkDirty();
    }

    /// <summary>The mesh has been written.</summary>
    public void MarkDirty() => renderer?.MarkDirty();

    public void Dispose() => host?.Release(this);

    internal void Detach()
    {
        renderer?.Remove(this);
        ExistingMesh?.Return();
        (host, renderer, ExistingMesh) = (null, null, null);
    }
}
