namespace Halvane;

/// <summary>
/// A share in a parameter on one range. It changes nothing until <see cref="Value"/> is set, and ends when it is released or the range is gone from
/// the text, which it also is while the text is hidden or empty. Reading or setting a share that has ended throws: ask <see cref="IsAlive"/>.
/// </summary>
public sealed class OwnedParameter<TValue> : IDisposable
{
    readonly IOwnedParameterAccess<TValue> access;

    internal OwnedParameter(IOwnedParameterAccess<TValue> access) => this.access = access;

    public bool IsAlive => access.IsAlive;

    public TValue Value
    {
        get => Alive.Value;
        set => Alive.Value = value;
    }

    /// <summary>The parameter's value on the range before any shares.</summary>
    public TValue Baseline => Alive.Baseline;

    public ParameterComposition Composition => Alive.Composition;

    public void Release()
    {
        if (IsAlive) access.Release();
    }

    public void Dispose() => Release();

    IOwnedParameterAccess<TValue> Alive => IsAlive ? access : throw new ObjectDisposedException(nameof(OwnedParameter<>));
}
