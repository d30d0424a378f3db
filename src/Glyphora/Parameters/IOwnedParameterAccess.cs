namespace Halvane;

/// <summary>What stands behind an <see cref="OwnedParameter{TValue}"/>. Only <see cref="IsAlive"/> and <see cref="Release"/> are called after its end.</summary>
interface IOwnedParameterAccess<TValue>
{
    bool IsAlive { get; }
    ParameterComposition Composition { get; }
    TValue Value { get; set; }
    TValue Baseline { get; }
    void Release();
}
