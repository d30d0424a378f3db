using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using R3;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Player;

/// <summary>Data of any class in which nothing is left empty: what can be written and read of it can be of a player's after years.</summary>
static class Samples
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    const int DeepestLevel = 8;

    public static IEnumerable<FieldInfo> FieldsOf(Type? type)
    {
        for (; type is not null && type != typeof(EngineObject); type = type.BaseType)
            foreach (var field in type.GetFields(Declared))
                yield return field;
    }

    /// <summary>Null for what is no data.</summary>
    public static object? Of(Type type, int level = 0)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return "1";
        if (type.IsEnum) return Enum.ToObject(type, 1);
        if (type.IsPrimitive || type == typeof(decimal)) return Convert.ChangeType(1, type);
        if (type == typeof(DateTime)) return new DateTime(2030, 1, 2, 3, 4, 5, DateTimeKind.Utc);
        if (level > DeepestLevel) return null;
        if (type.IsArray) return type.GetArrayRank() == 1 ? Items(type, level) : null;
        if (GameTypes.Rooms.Contains(type.Assembly)) return type.IsAbstract || type.IsAssignableTo(typeof(EngineObject)) ? null : Filled(type, level);
        if (!type.IsGenericType) return null;

        var kinds = type.GenericTypeArguments;
        if (type.GetGenericTypeDefinition() == typeof(ReactiveProperty<>)) return Activator.CreateInstance(type, [Of(kinds[0], level + 1)]);
        if (type.IsAssignableTo(typeof(IDictionary)))
        {
            var map = (IDictionary)Activator.CreateInstance(type)!;
            if (Of(kinds[0], level + 1) is { } key && Of(kinds[1], level + 1) is { } value) map[key] = value;
            return map;
        }
        if (kinds.Length != 1 || !type.IsAssignableTo(typeof(IEnumerable))) return null;
        var items = Items(kinds[0].MakeArrayType(), level);
        return type.IsInstanceOfType(items) ? items : Activator.CreateInstance(type, [items]);
    }

    static Array Items(Type arrayType, int level)
    {
        var item = Of(arrayType.GetElementType()!, level + 1);
        var items = Array.CreateInstanceFromArrayType(arrayType, item is null ? 0 : 1);
        if (item is not null) items.SetValue(item, 0);
        return items;
    }

    static object? Filled(Type type, int level)
    {
        if (type.IsAssignableTo(typeof(Delegate))) return null;
        var sample = type.GetConstructor(Declared, [])?.Invoke(null) ?? RuntimeHelpers.GetUninitializedObject(type);
        foreach (var field in FieldsOf(type))
            if (Of(field.FieldType, level + 1) is { } value)
                field.SetValue(sample, value);
        return sample;
    }
}
