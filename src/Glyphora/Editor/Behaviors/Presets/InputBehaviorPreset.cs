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
