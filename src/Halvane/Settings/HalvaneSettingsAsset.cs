using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Settings for the whole program, of which there is one object: the asset that bears the class's name, loaded when first asked for.</summary>
public abstract class HalvaneSettingsAsset<TSelf> : DataAsset where TSelf : HalvaneSettingsAsset<TSelf>
{
    static TSelf? instance;

    /// <summary>Raised when a setting of the current object changes, and as a reset when another object takes its place.</summary>
    public static event SettingsChangedHandler? Changed;

    /// <summary>The settings, or null without an asset.</summary>
    public static TSelf? InstanceSilent
    {
        get
        {
            if (EngineObject.Exists(instance)) return instance;
            instance = Resources.Load<TSelf>(typeof(TSelf).Name);
            instance?.OnBecameInstance();
            return instance;
        }
    }

    /// <summary>The settings; says so in the log when there are none.</summary>
    public static TSelf? Instance
    {
        get
        {
            if (InstanceSilent is { } found) return found;
            Cat.MeowError($"{typeof(TSelf).Name} was not found: the content has no settings of that name, and {nameof(SetInstance)} was not called before.");
            return null;
        }
    }

    protected bool IsInstance => this == instance;

    /// <summary>Puts other settings in place. Null has them loaded anew.</summary>
    public static void SetInstance(TSelf? settings)
    {
        if (EngineObject.Exists(instance)) instance.OnResignedInstance();
        instance = settings;
        if (EngineObject.Exists(instance)) instance.OnBecameInstance();
        Changed?.Invoke(new StateChange(default, StateChangeKind.Reset, -1, -1));
    }

    /// <summary>Whether a change concerns a member.</summary>
    public static bool Affects(in StateChange change, StateMember member) => change.Kind == StateChangeKind.Reset || change.Member == member;

    /// <summary>Announces a changed member. Only for the current settings: see <see cref="IsInstance"/>.</summary>
    protected static void Publish(StateMember member) => Changed?.Invoke(new StateChange(member, StateChangeKind.Value, -1, -1));

    protected virtual void OnBecameInstance() { }
    protected virtual void OnResignedInstance() { }
}
