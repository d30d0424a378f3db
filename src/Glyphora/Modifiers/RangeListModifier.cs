namespace Halvane;

/// <summary>Notes something for each of its ranges as they are applied, for a later stage to act on.</summary>
public abstract class RangeListModifier<T> : StageModifier
{
    /// <summary>Those of the last pass, in the order in which they were applied.</summary>
    private protected PooledBuffer<T> ranges;

    protected override void OnEnable()
    {
        ranges.Clear();
        base.OnEnable();
    }

    protected override void BeforeApply() => ranges.Clear();
    protected override void OnDestroy() => ranges.Return();
}
