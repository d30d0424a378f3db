/*
 * Supplies what InlineObjectModifier needs for pieces of screens: whether an entry has something
 * to show, whether it can stand in one place only, and what its wrapper is to show. The base class
 * claims the wrappers, and ObjectMediaWrapper builds or borrows the node at commit.
 */
namespace Halvane;

/// <summary>Puts pieces of screens among the letters: &lt;obj=name&gt;.</summary>
[TypeGroup("Inline")]
public sealed partial class ObjModifier : InlineObjectModifier<InlineObject, ObjectMediaWrapper, InlineObjectOverride>
{
    [StateProperty(nameof(RebindCatalog)), StateLink(nameof(OnNestedStateChanged)), TypeSelector] IObjProvider? provider =
        new InlineObjProvider();

    protected override INamedCatalog<InlineObject>? Catalog => provider;

    /// <summary>
    /// Looks only at what the mode uses: a Clone entry with a source but no template gets no node.
    /// </summary>
    protected override bool HasRenderable(InlineObject entry) => IsSingular(entry) ? entry.Source is not null : entry.Template is not null;
    protected override bool IsSingular(InlineObject entry) => entry.Mode == InlineObjectMode.Existing;
    protected override void ConfigureWrapper(ObjectMediaWrapper wrapper, InlineObject entry, int cluster) => wrapper.Show(entry);

    /// <summary>What only changes the node needs no new layout.</summary>
    protected override GlyphoraDirty MemberStage(StateMember member) => IsAnyOf(
        member, InlineObject.Members.Template, InlineObject.Members.Source, InlineObject.Members.Mode,
        InlineMedia.Members.Size, InlineMedia.Members.Pivot, InlineMedia.Members.Rotation,
        InlineMediaOverride.Members.Size, InlineMediaOverride.Members.Pivot, InlineMediaOverride.Members.Rotation)
        ? GlyphoraDirty.Mesh
        : base.MemberStage(member);
}
