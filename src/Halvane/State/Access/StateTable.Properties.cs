using System.Reflection;
using System.Runtime.CompilerServices;
using Zarnock.Engine;

namespace Halvane;

partial class StateTable
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    IPropertyReader[]? properties;

    /// <summary>Every public property of the class by name, those of its bases first. Made when it is first asked for.</summary>
    public IPropertyReader[] Properties => properties ??= StateArray.Concat(parent?.Properties ?? PropertyAccessors.None, CreateOwnProperties());

    /// <summary>
    /// The state members, then the other properties that the class declares, then those of its bases up to the next one with a table. Of the
    /// engine's own classes only the name and the flags are taken: what else they have is their business.
    /// </summary>
    IPropertyReader[] CreateOwnProperties()
    {
        var entries = new List<IPropertyReader>(ownAccessors);
        var names = ownAccessors.Select(accessor => accessor.PropertyName).ToHashSet();
        for (var type = OwnerType; type is not null && type != parent?.OwnerType && type != typeof(object); type = type.BaseType)
            foreach (var property in type.GetProperties(Declared).OrderBy(SerializedReflection.PlaceOf))
                if (IsListed(property, type) && names.Add(property.Name)) entries.Add(Entry(OwnerType, property));
        return entries.Count == 0 ? PropertyAccessors.None : [.. entries];
    }

    static bool IsListed(PropertyInfo property, Type type)
    {
        if (property.GetMethod is not { IsPublic: true } || property.GetIndexParameters().Length > 0 || property.PropertyType.IsByRefLike
            || property.PropertyType.IsByRef || property.PropertyType.IsPointer) return false;
        if (property.PropertyType.IsGenericType && property.PropertyType.GetGenericTypeDefinition() == typeof(StateList<>)) return false;
        return type.Assembly != typeof(EngineObject).Assembly || property.Name is nameof(EngineObject.Name) or nameof(EngineObject.HideFlags);
    }

    static IPropertyReader Entry(Type ownerType, PropertyInfo property)
    {
        var create = new Func<PropertyInfo, IPropertyReader>(Entry<object, object>).Method.GetGenericMethodDefinition();
        return (IPropertyReader)create.MakeGenericMethod(ownerType, property.PropertyType).Invoke(null, [property])!;
    }

    static IPropertyReader Entry<TOwner, TValue>(PropertyInfo property)
    {
        var get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
        if (property.SetMethod is not { IsPublic: true } setter || IsInit(setter)) return new PropertyReader<TOwner, TValue>(property.Name, get);
        return new PropertyAccessor<TOwner, TValue>(
            property.Name, get, setter.CreateDelegate<Action<TOwner, TValue>>(), PropertyValueAdapters.Declared<TValue>());
    }

    static bool IsInit(MethodInfo setter) => setter.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit));
}
