namespace Halvane;

partial class GlyphoraEditable : IInputBehaviorChangeSink
{
    [StateList(nameof(ApplyLocalBehaviorsChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    TypedList<InputBehavior> behaviors = [];

    /// <summary>Behaviors that many editors share. Each runs copies, so that what they remember stays its own.</summary>
    [StateList(nameof(ApplyBehaviorPresetsChange), AllowNullItems = false, AllowDuplicateReferences = false)]
    StyledList<InputBehaviorPreset> behaviorPresets = [];

    IEnumerable<InputBehavior> AllBehaviors => behaviors.Concat(behaviorRunner.PresetCopies);

    /// <summary>The first behavior of a type. Behaviors of presets are found once the editor has been enabled.</summary>
    public T? GetBehavior<T>() where T : class => AllBehaviors.OfType<T>().FirstOrDefault();

    /// <summary>Adds all behaviors of a type to a list, in their order.</summary>
    public void GetBehaviors<T>(List<T> results) where T : class => results.AddRange(AllBehaviors.OfType<T>());

    void IInputBehaviorChangeSink.MarkInputBehaviorChanged(InputBehavior behavior, IStateMemberReplay? source, StateMember member, bool structural) =>
        behaviorRunner.Restart(behavior);

    void ApplyLocalBehaviorsChange() => behaviorRunner.FollowBehaviors();
    void ApplyBehaviorPresetsChange() => behaviorRunner.FollowPresets();
}
