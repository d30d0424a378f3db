namespace Halvane;

/// <summary>A change of a style, or of the list of styles in a preset.</summary>
/// <param name="Kind">A value for a change inside a style, else what was done to the list.</param>
/// <param name="Style">The style concerned; null when it is all of them.</param>
/// <param name="Modifier">The modifier that changed or came in.</param>
/// <param name="RangeSource">The source that changed or came in.</param>
/// <param name="Flags">What texts must redo.</param>
/// <param name="StateSource">The object with the changed member.</param>
/// <param name="Member">The changed member, if it is a single one.</param>
/// <param name="Structural">Another modifier, source or set of styles takes part now.</param>
/// <param name="Index">The place in the list, or -1.</param>
/// <param name="DestinationIndex">Where a moved style ends, or -1.</param>
public readonly record struct StylePresetChange(
    StateChangeKind Kind, Style? Style, BaseModifier? Modifier, RangeSource? RangeSource, GlyphoraDirty Flags, IStateMemberReplay? StateSource,
    StateMember Member, bool Structural, int Index = -1, int DestinationIndex = -1);
