using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Behaviors to be used by many editors. Each runs its own copies, which follow the changes made here while the preset is enabled.</summary>
public sealed partial class InputBehaviorPreset : DataAsset, IInputBehaviorChangeSink
{
    [StateList(nameof(ApplyBehaviorsChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    TypedList<InputBehavior> behaviors = [];

    readonly ReferenceBinding<InputBehavior> boundBehaviors;

    public InputBehaviorPreset() => boundBehaviors = new(behavior => behavior.SetChangeSink(this), Disconnect);

    /// <summary>Raised for every change of the list and of the behaviors in it.</summary>
    public event InputBehaviorPresetChangedHandler? DeltaChanged;

    public event Action? Changed;

    /// <summary>The number of changes so far.</summary>
    public int Version { get; private set; }

    /// <summary>Copies for one editor, as yet without an owner.</summary>
    public InputBehavior[] CreateRuntimeBehaviors()
    {
        var context = new StateCopyContext();
        return [.. behaviors.Select(context.Copy)!];
    }

    public void MarkInputBehaviorChanged(InputBehavior behavior, IStateMemberReplay? source, StateMember member, bool structural) =>
        PublishChange(new(StateChangeKind.Value, behavior, source, member, structural));

    protected override void OnEnabled() => boundBehaviors.Reconcile(behaviors);
    protected override void OnDisabled() => boundBehaviors.Clear();

    void ApplyBehaviorsChange(in StateListMutation<InputBehavior> mutation)
    {
        if (IsEnabled) boundBehaviors.Reconcile(behaviors);
        var behavior = mutation.TryGetCurrentItem(out var placed) ? placed : mutation.PreviousItem;
        PublishChange(new(mutation.ChangeKind, behavior, null, default, Structural: true, mutation.AffectedIndex, mutation.DestinationIndex));
    }

    void PublishChange(in InputBehaviorPresetChange change)
    {
        Version++;
        DeltaChanged?.Invoke(this, in change);
        Changed?.Invoke();
    }

    void Disconnect(InputBehavior behavior)
    {
        if (behavior.ChangeSink == this) behavior.SetChangeSink(null);
    }
}

public delegate void InputBehaviorPresetChangedHandler(InputBehaviorPreset preset, in InputBehaviorPresetChange change);

/// <summary>A change of a behavior, or of the list of behaviors in a preset.</summary>
/// <param name="Kind">A value for a change inside a behavior, else what was done to the list.</param>
/// <param name="Behavior">The behavior concerned; null when it is all of them.</param>
/// <param name="Source">The object with the changed member.</param>
/// <param name="Member">The changed member, if it is a single one.</param>
/// <param name="Structural">Other objects take part now.</param>
/// <param name="Index">The place in the list, or -1.</param>
/// <param name="DestinationIndex">Where a moved behavior ends, or -1.</param>
public readonly record struct InputBehaviorPresetChange(
    StateChangeKind Kind, InputBehavior? Behavior, IStateMemberReplay? Source, StateMember Member, bool Structural, int Index = -1,
    int DestinationIndex = -1);
