namespace Halvane;

/// <summary>How one range takes pointers and keys. <see cref="InteractiveModifierBase"/> tells what each means.</summary>
public readonly record struct InteractiveRangeSettings(
    int Priority, RangeInteractionScope ActivationScope, UnitVector2 HitPadding, UnitVector2 MinimumHitSize, WrappedGapPolicy GapPolicy,
    RangeWhitespacePolicy WhitespacePolicy, InlineObjectPolicy InlineObjectPolicy, PointerRoutingProfileRef RoutingProfile, bool Focusable);

/// <summary>Where a press must end to count as a click: on the piece that it began on, on its range, or on any range of its channel.</summary>
public enum RangeInteractionScope : byte { Segment, Entity, Channel }

/// <summary>Whether the room between the parts of a range can be hit: not, within a line, or within the box around all of them.</summary>
public enum WrappedGapPolicy : byte { Separate, JoinLineFragments, BoundingBlock }

/// <summary>What is hit: the range's stretch of each line, or only its glyphs.</summary>
public enum RangeWhitespacePolicy : byte { Layout, VisibleGlyphs }

public enum InlineObjectPolicy : byte { Include, Exclude, Only }

/// <summary>Arrow keys go by the order of the text, or by where the ranges are seen.</summary>
public enum RangeNavigationOrder : byte { Logical, Visual }

/// <summary>Arrow keys reach all ranges of the text, or those of one channel.</summary>
public enum RangeNavigationGroup : byte { Host, Channel }
