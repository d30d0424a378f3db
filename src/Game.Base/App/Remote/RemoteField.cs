using Newtonsoft.Json;

namespace Zarnock.Game.App;

/// <summary>
/// Marks a field of a <see cref="RemoteConfig"/> that can be set from outside, under a key. The marker's class tells the kind of value and who
/// sets it: the remote configuration or, with "Growthbook" in the name, the feature flags.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class RemoteField(string name, bool applySuffix) : Attribute
{
    /// <summary>For all JSON that comes from outside. What is null there counts as not said, and keeps its default.</summary>
    public static JsonSerializerSettings JsonSettings { get; } = new()
    {
        ObjectCreationHandling = ObjectCreationHandling.Replace, NullValueHandling = NullValueHandling.Ignore, ContractResolver = FullLists.Instance,
    };

    IAttributeSuffix? m_attributeSuffix;

    /// <summary>The key. Where one class serves several settings, their suffix follows: "ad_cooldown_value_menu".</summary>
    public string Name => applySuffix && m_attributeSuffix is not null ? $"{name}_{m_attributeSuffix.RemoteFieldSuffix}" : name;

    /// <summary>Tells which object is meant next: the marker is shared by all objects of a class.</summary>
    public void SetNameSuffix(IAttributeSuffix? suffix) => m_attributeSuffix = suffix;

    /// <summary>False for a text that is no value of this kind. Nothing is thrown.</summary>
    public abstract bool TryParse(string text, out object? value);
}

/// <summary>Implemented by settings of which there are several of one class.</summary>
public interface IAttributeSuffix
{
    string RemoteFieldSuffix { get; }
}

/// <summary>Filled by the remote configuration.</summary>
public interface IFirebaseRemoteField;

/// <summary>Filled by the feature flags.</summary>
public interface IGrowthbookRemoteField;

/// <summary>Fills those fields of settings that belong to one source.</summary>
public interface IRemoteConfigsMapper
{
    void SetRemoteConfigsValue(RemoteConfig config);
}
