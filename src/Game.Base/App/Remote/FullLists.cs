using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>
/// How JSON from outside is read: an item that is null is left out of its list, since nobody who goes through one expects it, and numbers stay within
/// their limits.
/// </summary>
sealed class FullLists : PlainContracts
{
    public static FullLists Instance { get; } = new();

    protected override JsonArrayContract CreateArrayContract(Type type)
    {
        var contract = base.CreateArrayContract(type);
        if (contract.CollectionItemType is { IsValueType: false }) contract.OnDeserializedCallbacks.Add((items, _) => LeaveOutNulls(items as IList, type));
        return contract;
    }

    protected override JsonPrimitiveContract CreatePrimitiveContract(Type type)
    {
        var contract = base.CreatePrimitiveContract(type);
        contract.Converter = OutsideNumbers.Of(type);
        return contract;
    }

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        if (member.GetCustomAttribute<UpToAttribute>() is { } limit) property.Converter = new OutsideNumbers(limit.Most);
        return property;
    }

    static void LeaveOutNulls(IList? list, Type type)
    {
        if (list is null or { IsFixedSize: true } or { IsReadOnly: true }) return;
        var count = list.Count;
        for (var i = count - 1; i >= 0; i--)
            if (list[i] is null) list.RemoveAt(i);
        if (list.Count < count) Log.Warning($"{count - list.Count} items of a {type.Name} are null, and left out.");
    }
}
