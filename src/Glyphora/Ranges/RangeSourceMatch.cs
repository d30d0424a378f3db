namespace Halvane;

/// <summary>One range that a source found, on its way to the parser. Without an id of its own it is known again by its key or its place.</summary>
readonly record struct RangeSourceMatch(
    RangeId RangeId, RangeSegment[] Segments, RangeChannel? Channel, object? Payload, TextRevision Revision, ModifierParameters Parameters,
    string? MatchKey = null, bool HasRangeId = true);
