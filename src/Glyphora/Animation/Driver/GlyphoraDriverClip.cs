namespace Halvane;

/// <summary>Takes one parameter of one modifier from a value to another, on some of its ranges and one range after the other.</summary>
[StateSource]
public sealed partial class GlyphoraDriverClip
{
    /// <summary>In seconds of the driver's timeline.</summary>
    [StateProperty] float start;
    [StateProperty] StateNodeId targetNode;
    [StateProperty] string? parameterId;

    /// <summary>Which ranges; without one, all.</summary>
    [StateProperty, StateLink] RangeQueryDefinition? query = new();
    [StateProperty, StateLink] PropertyValue? from;
    [StateProperty, StateLink] PropertyValue? to;
    [StateProperty] ParameterComposition composition;
    [StateProperty] int priority;

    /// <summary>How long each range takes.</summary>
    [StateProperty] float memberDuration = 0.5f;

    /// <summary>How much later than the one before it each range begins.</summary>
    [StateProperty] float stagger;
    [StateProperty] Ease easing = Ease.Of(EasingType.Linear);

    /// <summary>It still counts for the length of the timeline.</summary>
    [StateProperty] bool disabled;
    [StatePassive] int track;

    /// <summary>The row that a picture of the timeline shows the clip in.</summary>
    public int TimelineTrack { get => track; init => track = value; }

    public void SetTarget(StateNodeId node, string? parameter) => (TargetNode, ParameterId) = (node, parameter);

    /// <summary>From the start of the first range to the end of the last.</summary>
    public float Length(int members) => memberDuration + stagger * Math.Max(members - 1, 0);

    /// <summary>How far a range has got at a time of the timeline, from 0 to 1. Its end is summed up as that of the timeline, or the last one might not arrive.</summary>
    internal float Ramp(int member, float time) => time >= start + Length(member + 1) ? 1 : Share(time - start - stagger * member, memberDuration);

    internal static float Share(float elapsed, float length) => length > 0 ? Math.Clamp(elapsed / length, 0, 1) : elapsed >= 0 ? 1 : 0;

    /// <summary>Of such clips only one is heard at a time.</summary>
    internal bool CompetesWith(GlyphoraDriverClip other) => composition == ParameterComposition.Replace && other.composition == composition
        && other.priority == priority && other.targetNode == targetNode && other.parameterId == parameterId;
}
