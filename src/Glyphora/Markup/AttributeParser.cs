using Zarnock.Engine;

namespace Halvane;

/// <summary>Reads the markup of one text component and has its modifiers applied.</summary>
[Unfinished("reads no markup; remembers only which modifiers changed")]
public sealed class AttributeParser(GlyphoraBase owner) : IModifierChangeSink
{
    internal HashSet<BaseModifier> Restarts { get; } = [];
    internal HashSet<BaseModifier> Reapplications { get; } = [];
    internal List<ModifierRange> Ranges { get; } = [];

    /// <summary>Grows with every parse.</summary>
    public int ParseGeneration { get; internal set; }

    public void QueueRestart(BaseModifier modifier) => Restarts.Add(modifier);
    public void QueueReapply(BaseModifier modifier) => Reapplications.Add(modifier);

    /// <summary>Adds the ranges of a modifier, in code points.</summary>
    public void CollectRangesFor(BaseModifier? target, List<ModifierRange> results) =>
        results.AddRange(Ranges.Where(range => range.Modifier == target));

    public void MarkModifierChanged(BaseModifier modifier, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        GlyphoraModifierInvalidation.MarkModifierDirty(owner, modifier, flags);
}
