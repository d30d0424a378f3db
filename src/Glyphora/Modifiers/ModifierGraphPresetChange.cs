namespace Halvane;

/// <summary>A change of the graph in a preset, as the changed modifier told of it.</summary>
public readonly record struct ModifierGraphPresetChange(
    BaseModifier? Modifier, IStateMemberReplay? Source, StateMember Member, GlyphoraDirty Flags, bool Structural);

public delegate void ModifierGraphPresetChangedHandler(ModifierGraphPreset preset, in ModifierGraphPresetChange change);
