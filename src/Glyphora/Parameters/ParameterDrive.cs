/*
 * Moves a set of shares between two fixed values, one share at a time through Apply or all at once
 * through ApplyAll. Once the set is no longer alive, Count is 0 and ApplyAll and Withhold do
 * nothing.
 */
namespace Halvane;

sealed class ParameterDrive<TModifier, TValue>(
    OwnedParameterSet<TModifier, TValue> set, ParameterDescriptor<TModifier, TValue> parameter, TValue from, TValue to)
    : IParameterDrive where TModifier : BaseModifier
{
    public int Count => set.IsAlive ? set.Count : 0;
    public bool IsAlive => set.IsAlive;

    public event Action? Changed
    {
        add => set.Changed += value;
        remove => set.Changed -= value;
    }

    public void Apply(int index, float t) => set.SetValue(index, parameter.Lerp(from, to, t));

    public void ApplyAll(float t)
    {
        if (set.IsAlive) set.Value = parameter.Lerp(from, to, t);
    }

    public void Withhold()
    {
        if (set.IsAlive) set.Withhold();
    }

    public void Release() => set.Release();
}
