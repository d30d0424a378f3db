/*
 * Gathers what a modifier says of each range piece it is applied to, as a list that is read
 * through Applications. The modifier is registered with the text's GlyphoraSemantics in OnEnable
 * and leaves it in OnDisable. BeforeApply empties the list and marks the semantic ranges dirty,
 * then each OnApply appends one entry. Parameters are resolved against the context of each
 * application, so one modifier can describe its ranges differently.
 */
using System.Runtime.InteropServices;
using Zarnock.Engine;

namespace Halvane;

[GenerateParameters, TypeGroup("Semantics"), TypeDescription("Adds accessibility, TTS and semantic-navigation data to ranges.")]
public partial class SemanticModifier : BaseModifier, IModifierCommitChanges
{
    /// <summary>What the range is called.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] string? label;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] string? value;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] string? hint;

    /// <summary>A BCP 47 tag, for who reads it aloud.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] string? language;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] TextSemanticRole role;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] TextSemanticStates states;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] TextSemanticActions actions;

    /// <summary>Of several modifiers on one range the highest is heard, and then the last.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] int priority;

    /// <summary>Without a label, a range is called what it says.</summary>
    [StateProperty(nameof(MarkMeshDirty))] bool deriveLabelFromText = true;
    [StateProperty(nameof(MarkMeshDirty))] RangeChannel? channel;

    /// <summary>
    /// Emptied by BeforeApply and OnDisable, so that the entries of an earlier pass don't pile up.
    /// </summary>
    readonly List<SemanticApplication> applications = [];

    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Content;

    /// <summary>
    /// A view of the list's own storage, not a copy. Don't hold it across a pass: clearing and
    /// adding change the slots beneath it, or move the list to another array.
    /// </summary>
    internal ReadOnlySpan<SemanticApplication> Applications => CollectionsMarshal.AsSpan(applications);

    protected override void OnEnable() => GlyphoraSemantics.For(Owner!).Register(this);

    protected override void OnDisable()
    {
        if (GlyphoraSemantics.TryGet(Owner, out var semantics)) semantics.Unregister(this);
        applications.Clear();
    }

    protected override void BeforeApply()
    {
        applications.Clear();
        if (GlyphoraSemantics.TryGet(Owner, out var semantics)) semantics.MarkRangesDirty();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        // A channel set on the modifier wins over the one that the range came with.
        var description = new SemanticDescription(
            EngineObject.Exists(channel) ? channel : context.Channel, context.Payload.Value, context.Revision, Param.Role.Resolve(this, context),
            Param.Label.Resolve(this, context), Param.Value.Resolve(this, context), Param.Hint.Resolve(this, context), Param.Language.Resolve(this, context),
            Param.States.Resolve(this, context), Param.Actions.Resolve(this, context));
        // The flag looks at the resolved label: null or empty asks for a derived one, while a
        // single space counts as given.
        applications.Add(new(
            context.Identity, context.Segment, description, Param.Priority.Resolve(this, context), deriveLabelFromText && string.IsNullOrEmpty(description.Label)));
    }
}

/// <summary>What one modifier says of one piece of a range.</summary>
readonly record struct SemanticApplication(RangeIdentity Identity, RangeSegment Segment, SemanticDescription Description, int Priority, bool DeriveLabel);

/// <summary>
/// TextSemanticNode.Update compares these by value, so a member added here counts as a change there
/// too. Payload is compared by its own Equals: without an override, a new instance is a difference.
/// </summary>
readonly record struct SemanticDescription(
    RangeChannel? Channel, object? Payload, TextRevision Revision, TextSemanticRole Role, string? Label, string? Value, string? Hint, string? Language,
    TextSemanticStates States, TextSemanticActions Actions);
