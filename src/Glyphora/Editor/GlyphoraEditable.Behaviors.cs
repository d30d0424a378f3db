namespace Halvane;

partial class GlyphoraEditable : IInputBehaviorChangeSink
{
    [StateList(nameof(ApplyLocalBehaviorsChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    TypedList<InputBehavior> behaviors = [];

    /// <summary>Behaviors that many editors share. Each runs copies, so that what they remember stays its own.</summary>
    [StateList(nameof(ApplyBehaviorPresetsChange), AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<InputBehaviorPreset> behaviorPresets = [];

    /// <summary>The first behavior of a type. Behaviors of presets are found once the editor has been enabled.</summary>
    public T? GetBehavior<T>() where T : class => behaviorRunner.All.OfType<T>().FirstOrDefault();

    /// <summary>Adds all behaviors of a type to a list, in their order.</summary>
    public void GetBehaviors<T>(List<T> results) where T : class => results.AddRange(behaviorRunner.All.OfType<T>());

    void IInputBehaviorChangeSink.MarkInputBehaviorChanged(InputBehavior behavior, IStateMemberReplay? source, StateMember member, bool structural) =>
        behaviorRunner.Restart(behavior);

    void ApplyLocalBehaviorsChange() => behaviorRunner.Reconcile();
    void ApplyBehaviorPresetsChange() => behaviorRunner.FollowPresets();
}
