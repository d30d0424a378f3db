/*
 * Ties one range's contribution to the handle that calling code keeps. The constructor takes the
 * contribution from the runtime, and Value and Baseline pass through to it until it ends. Release
 * ends it and then has the runtime forget it, while Kill only ends it, for a registry that does
 * its own removal.
 */
namespace Halvane;

/// <summary>A share in a parameter that code took on one range.</summary>
sealed class OwnedContribution<TModifier, TValue> : IOwnedParameterAccess<TValue>, IOwnedContribution where TModifier : BaseModifier
{
    readonly GlyphoraRanges runtime;
    ParameterContribution<TModifier, TValue>? contribution;

    public OwnedContribution(
        GlyphoraRanges runtime, TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, RangeIdentity entity,
        RangeSegmentId segment, ParameterComposition composition, int priority)
    {
        this.runtime = runtime;
        Modifier = modifier;
        Entity = entity;
        Segment = segment;
        Composition = composition;
        contribution = runtime.Contribute(modifier, parameter, entity, segment, composition, priority);
        Handle = new(this);
    }

    public OwnedParameter<TValue> Handle { get; }

    public BaseModifier Modifier { get; }
    public RangeIdentity Entity { get; }
    public RangeSegmentId Segment { get; }

    public bool IsAlive => contribution is not null;
    public ParameterComposition Composition { get; }
    public TValue Baseline => contribution!.Baseline;

    public TValue Value
    {
        get => contribution!.Value;
        set => contribution!.SetValue(value);
    }

    public void Release()
    {
        Kill();
        runtime.RemoveOwned(this);
    }

    public void Kill()
    {
        // The field is emptied before the release, so IsAlive is already false during it and a
        // second Kill does nothing.
        var ended = contribution;
        contribution = null;
        ended?.Release();
    }
}
