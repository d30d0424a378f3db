using Zarnock.Engine;

namespace Halvane;

/// <summary>Who holds a behavior and wants to know when its settings change: an editor or a preset.</summary>
public interface IInputBehaviorChangeSink
{
    /// <param name="behavior">The behavior.</param>
    /// <param name="source">The object with the changed member: the behavior or something inside it.</param>
    /// <param name="member">The member.</param>
    /// <param name="structural">The behavior consists of other parts now: a copy can't follow by taking over one value.</param>
    void MarkInputBehaviorChanged(InputBehavior behavior, IStateMemberReplay? source, StateMember member, bool structural);
}

/// <summary>A member of an object inside a behavior has changed.</summary>
public delegate void NestedStateChangedHandler(IStateMemberReplay source, StateMember member);

/// <summary>
/// Makes an editor a field of some kind: while it is enabled, it listens to the editor and changes its settings, and then gives back what it took.
/// It needs no code for changes of its own settings: after each, the editor disables and enables it.
/// </summary>
[StateHierarchy, TypeMenuSuffix("InputBehavior", "Behavior")]
public abstract partial class InputBehavior
{
    public GlyphoraEditable? Owner { get; private set; }
    public IInputBehaviorChangeSink? ChangeSink { get; private set; }

    /// <summary>True also in <see cref="OnEnable"/> and <see cref="OnDisable"/>.</summary>
    public bool IsEnabled { get; private set; }

    public bool HasChangeSink => ChangeSink is not null;

    /// <summary>The owner, for all that happens while it is enabled.</summary>
    protected GlyphoraEditable Editable => Owner!;

    internal void SetOwner(GlyphoraEditable? owner, IInputBehaviorChangeSink? sink)
    {
        if (!ReferenceEquals(owner, sink))
            throw new ArgumentException("An editor-owned input behavior must use that GlyphoraEditable as its change sink.", nameof(sink));
        ValidateChangeSink(sink);
        if (IsEnabled && owner != Owner)
            throw new InvalidOperationException(
                $"Enabled input behavior '{GetType().FullName}' cannot change its editor owner. Disable it before transferring ownership.");
        Owner = owner;
        ApplyChangeSink(sink);
    }

    /// <summary>For a behavior that no editor runs.</summary>
    internal void SetChangeSink(IInputBehaviorChangeSink? sink)
    {
        if (EngineObject.Exists(Owner) && sink != Owner)
            throw new InvalidOperationException($"Editor-owned input behavior '{GetType().FullName}' must change its sink together with its editor owner.");
        ValidateChangeSink(sink);
        ApplyChangeSink(sink);
    }

    internal void Enable()
    {
        if (IsEnabled) return;
        IsEnabled = true;
        OnEnable();
    }

    internal void Disable()
    {
        if (!IsEnabled) return;
        OnDisable();
        IsEnabled = false;
    }

    /// <summary>For a copy of a preset's behavior: takes over a member of an object inside that one. False when it can't.</summary>
    protected internal virtual bool ReplayNestedStateMember(InputBehavior authoredBehavior, IStateMemberReplay source, StateMember member) => false;

    /// <summary>Throws to refuse it.</summary>
    protected virtual void ValidateChangeSink(IInputBehaviorChangeSink? sink) { }

    /// <summary>The place to begin listening to objects inside, and to stop when nobody is left to tell.</summary>
    protected virtual void OnChangeSinkChanged(IInputBehaviorChangeSink? previous, IInputBehaviorChangeSink? current) { }

    protected virtual void OnEnable() { }
    protected virtual void OnDisable() { }

    protected void NotifyChanged(StateMember member) => ChangeSink?.MarkInputBehaviorChanged(this, this, member, structural: false);
    protected void NotifyStructureChanged(StateMember member) => ChangeSink?.MarkInputBehaviorChanged(this, this, member, structural: true);

    protected void NotifyNestedChanged(IStateMemberReplay source, StateMember member) =>
        ChangeSink?.MarkInputBehaviorChanged(this, source, member, structural: false);

    /// <summary>Has the keyboard asked for anew.</summary>
    protected void InvalidateInputSessionConfiguration()
    {
        if (IsEnabled) Owner?.NotifyInputSessionConfigurationChanged();
    }

    void ApplyChangeSink(IInputBehaviorChangeSink? sink)
    {
        if (sink == ChangeSink) return;
        (var previous, ChangeSink) = (ChangeSink, sink);
        OnChangeSinkChanged(previous, sink);
    }
}
