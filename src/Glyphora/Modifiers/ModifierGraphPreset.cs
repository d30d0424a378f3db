using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>A graph of modifiers to be used by many texts. Each works with its own copy, which follows the changes made here.</summary>
public sealed partial class ModifierGraphPreset : DataAsset, IModifierChangeSink
{
    [StateProperty(nameof(ApplyRootChange), Owned = true, Validator = nameof(ValidateRoot))] BaseModifier? root;

    /// <summary>Raised for every change, before <see cref="Changed"/>.</summary>
    public event ModifierGraphPresetChangedHandler? NodeChanged;

    public event Action? Changed;

    /// <summary>The number of changes so far.</summary>
    public int Version { get; private set; }

    /// <summary>Throws the first thing that is wrong with the graph.</summary>
    public void Validate() => ModifierGraphValidator.ThrowIfInvalid(this);

    /// <summary>A copy for one text. Its modifiers have the identities of those here.</summary>
    public static BaseModifier CreateRuntimeRoot(ModifierGraphPreset? source)
    {
        if (!EngineObject.Exists(source)) throw new ArgumentNullException(nameof(source));
        source.Validate();
        return StateCopy.Copy(source.root!);
    }

    public void MarkModifierChanged(BaseModifier modifier, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        Publish(new(modifier, source, member, flags, structural));

    protected override void OnEnabled() => root?.SetChangeSink(this);

    protected override void OnDisabled() => Unbind(root);

    void Unbind(BaseModifier? modifier)
    {
        if (modifier?.ChangeSink == this) modifier.SetChangeSink(null);
    }

    static void ValidateRoot(BaseModifier? candidate) => ModifierGraphValidator.ThrowIfInvalidTopology(candidate);

    void ApplyRootChange(StateMember member, BaseModifier? previous, BaseModifier? current)
    {
        Unbind(previous);
        if (IsEnabled) current?.SetChangeSink(this);
        Publish(new(current, this, member, GlyphoraDirty.Text, Structural: true));
    }

    void Publish(in ModifierGraphPresetChange change)
    {
        Version++;
        NodeChanged?.Invoke(this, in change);
        Changed?.Invoke();
    }
}
