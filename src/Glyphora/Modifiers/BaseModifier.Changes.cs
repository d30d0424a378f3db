using Zarnock.Engine;

namespace Halvane;

// Named as what follows the change of a state member: [StateProperty(nameof(MarkMeshDirty))].
partial class BaseModifier
{
    protected void MarkMeshDirty(StateMember member) => Report(GlyphoraDirty.Mesh, member);
    protected void MarkPositionsDirty(StateMember member) => Report(GlyphoraDirty.Positions, member);
    protected void MarkLayoutDirty(StateMember member) => Report(GlyphoraDirty.Layout, member);
    protected void MarkTextDirty(StateMember member) => Report(GlyphoraDirty.Text, member);

    /// <summary>The modifier consists of other parts now.</summary>
    protected void MarkStructureChanged() => ChangeSink?.MarkModifierChanged(this, GlyphoraDirty.Text, this, default, structural: true);

    /// <summary>Something inside the modifier changed.</summary>
    protected void MarkNestedStateChanged(GlyphoraDirty flags, IStateChangeSource? source, in StateChange change) =>
        ChangeSink?.MarkModifierChanged(this, flags, source as IStateMemberReplay, change.Member, structural: false);

    /// <summary>For what is read while the mesh is made: nothing needs to be applied again.</summary>
    /// <param name="hasRanges">The modifier has ranges in its text; without any there is nothing to redo.</param>
    /// <param name="member">The changed member.</param>
    protected void MarkRenderDirty(bool hasRanges, StateMember member)
    {
        if (!EngineObject.Exists(Owner)) MarkMeshDirty(member);
        else if (hasRanges) Owner.SetDirty(GlyphoraDirty.Mesh);
    }

    void Report(GlyphoraDirty flags, StateMember member) => ChangeSink?.MarkModifierChanged(this, flags, this, member, structural: false);
}
