namespace Halvane;

/// <summary>One editor's copies of the behaviors of a preset.</summary>
sealed class BehaviorPresetBinding(InputBehaviorPreset source)
{
    /// <summary>What the copies are copies of.</summary>
    InputBehavior[] authored = [.. source.Behaviors];

    int version = source.Version;

    public InputBehaviorPreset Source => source;
    public InputBehavior[] Copies { get; private set; } = source.CreateRuntimeBehaviors();

    /// <summary>The preset has changed while nobody listened.</summary>
    public bool IsStale => version != source.Version;

    public void Follow(in InputBehaviorPresetChange change)
    {
        if (TryReplay(change)) version = source.Version;
        else Resync();
    }

    /// <summary>Makes the copies like the preset's behaviors again, and keeps those that can be made so.</summary>
    public void Resync()
    {
        var context = new StateCopyContext();
        InputBehavior[] current = [.. source.Behaviors];
        (Copies, authored, version) = (Array.ConvertAll(current, CopyOf), current, source.Version);

        InputBehavior CopyOf(InputBehavior behavior) => Find(behavior) is { } copy && context.TryReplay(copy, behavior) ? copy : context.Copy(behavior);
    }

    bool TryReplay(in InputBehaviorPresetChange change) =>
        change is { Structural: false, Behavior: { } behavior, Source: { } changed, Member: { IsValid: true } member } && Find(behavior) is { } copy
        && (((IStateMemberReplay)copy).ReplayStateMember(changed, member) || copy.ReplayNestedStateMember(behavior, changed, member));

    InputBehavior? Find(InputBehavior behavior) => Array.IndexOf(authored, behavior) is >= 0 and var index ? Copies[index] : null;
}
