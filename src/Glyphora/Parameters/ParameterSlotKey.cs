namespace Halvane;

/// <summary>One parameter of one modifier on one piece of a range.</summary>
readonly record struct ParameterSlotKey(BaseModifier Modifier, ParameterDescriptor Parameter, RangeIdentity Entity, RangeSegmentId Segment);
