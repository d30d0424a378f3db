using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Zarnock.Engine;

namespace Halvane;

static partial class StateCopy
{
    static ReflectiveLayout LayoutOf(Type type)
    {
        lock (gate) return layouts.TryGetValue(type, out var layout) ? layout : layouts[type] = new(type);
    }

    /// <summary>Copies what only the classes derived from a class add to it.</summary>
    internal static void CopyFieldsBelow(Type type, object source, object copy, StateCopyContext context) =>
        LayoutOf(source.GetType()).CopyFields(source, copy, context, below: type);

    /// <summary>The value for the copy's field or element, or <see cref="skip"/> to leave that as the constructor made it.</summary>
    static object? CopyValue(Type declaredType, object? value, StateCopyContext context)
    {
        if (value is null) return null;
        if (IsNeverCopied(declaredType)) return skip;
        if (value is ValueType) return CopyStruct(value, context);
        if (value is Array { Rank: > 1 }) return skip;
        // A list class of its own is copied once, as any object.
        return (value is Array || value.GetType().IsGenericType ? CopyCollection(value, context) : null) ?? context.CopyObject(value);
    }

    static object CopyStruct(object value, StateCopyContext context)
    {
        var layout = LayoutOf(value.GetType());
        if (!layout.HoldsCopyableReferences) return value;
        // Held as an object, the record would be the source's own.
        var copy = RuntimeHelpers.GetObjectValue(value);
        layout.CopyFields(value, copy!, context);
        return copy!;
    }

    /// <summary>A new array or list with copies of the items; null for anything else.</summary>
    static object? CopyCollection(object source, StateCopyContext context)
    {
        var type = source.GetType();
        var isList = source is IList && !type.IsArray && (type.IsGenericType || SerializedReflection.GetCollectionElementType(type) is not null);
        if (!isList && source is not Array { Rank: 1 }) return null;
        if (context.OpenCollections.TryGetValue(source, out var open)) return open;

        var items = (IList)source;
        var itemType = SerializedReflection.GetCollectionElementType(type) ?? typeof(object);
        var copy = isList ? (IList)Activator.CreateInstance(type, nonPublic: true)! : Array.CreateInstance(itemType, items.Count);
        context.Register(source, copy);
        context.OpenCollections.Add(source, copy);
        try
        {
            // A class of its own may begin with items.
            if (isList) copy.Clear();
            for (var i = 0; i < items.Count; i++)
            {
                var item = CopyValue(itemType, items[i], context);
                if (item == skip) item = null;
                if (isList) copy.Add(item);
                else if (item is not null) copy[i] = item;
            }
            // A class derived from a list may have more than its items.
            if (isList) LayoutOf(type).CopyFields(source, copy, context);
        }
        finally
        {
            context.OpenCollections.Remove(source);
        }
        return copy;
    }

    /// <summary>Whether the value is a callback, or keeps its items where a copy can't reach them and has no copier for its type.</summary>
    internal static bool IsClosed<T>(T value)
    {
        if (value is not IEnumerable or IList or IStateCopyable) return value is Delegate;
        lock (gate) if (registered.ContainsKey(value.GetType())) return false;
        return LayoutOf(value.GetType()).HidesItems;
    }

    /// <summary>Callbacks and dictionaries are neither shared nor copied.</summary>
    static bool IsNeverCopied(Type type) => type.IsAssignableTo(typeof(Delegate)) || type.IsAssignableTo(typeof(IDictionary));

    static bool IsCopyableReference(Type type)
    {
        if (type.IsPointer || IsNeverCopied(type)) return false;
        if (type.IsValueType) return !type.IsPrimitive && !type.IsEnum && LayoutOf(Nullable.GetUnderlyingType(type) ?? type).HoldsCopyableReferences;
        return type != typeof(string) && !type.IsAssignableTo(typeof(EngineObject));
    }

    /// <summary>What to copy of one type.</summary>
    sealed class ReflectiveLayout
    {
        readonly Type type;
        readonly List<FieldInfo> fields = [];
        readonly bool nativeHandle;

        public ReflectiveLayout(Type type)
        {
            this.type = type;
            for (var declaring = type; declaring is not null && declaring != typeof(object); declaring = declaring.BaseType)
                foreach (var field in SerializedReflection.DeclaredFields(declaring))
                {
                    nativeHandle |= field.FieldType == typeof(nint) || field.FieldType == typeof(nuint) || field.FieldType.IsPointer;
                    if (SerializedReflection.IsSerializedField(field)) fields.Add(field);
                }
        }

        /// <summary>False for plain values: they pass without a look at their fields.</summary>
        public bool HoldsCopyableReferences =>
            holdsCopyableReferences ??= fields.Exists(held => held.FieldType != type && IsCopyableReference(held.FieldType));
        bool? holdsCopyableReferences;

        /// <summary>A set, a queue or a dictionary: its copy would be empty.</summary>
        public bool HidesItems => fields.Count == 0 && type.IsAssignableTo(typeof(IEnumerable));

        public object CreateInstance()
        {
            if (nativeHandle)
                throw new NotSupportedException($"'{type}' keeps its state behind a native handle; register a copier through StateCopy.Register.");
            if (HidesItems)
                throw new NotSupportedException($"'{type}' keeps its items where a copy can't reach them; register a copier through StateCopy.Register.");
            return Activator.CreateInstance(type, nonPublic: true)!;
        }

        /// <param name="source">The object to copy from.</param>
        /// <param name="target">The object to copy into; the same for a value that is a copy already.</param>
        /// <param name="context">The operation.</param>
        /// <param name="below">Leaves out the fields of this class and its bases.</param>
        public void CopyFields(object source, object target, StateCopyContext context, Type? below = null)
        {
            foreach (var field in fields)
            {
                if (below?.IsAssignableTo(field.DeclaringType) == true) continue;
                var value = CopyValue(field.FieldType, field.GetValue(source), context);
                if (value != skip) field.SetValue(target, value);
            }
        }
    }
}
