using System.Diagnostics.CodeAnalysis;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Deep copies of state. State objects copy themselves; everything else they hold is copied here, field by field, unless a copier is
/// registered for its type.
/// </summary>
public static partial class StateCopy
{
    /// <summary>Stands for "leave this one as it is": null is a value.</summary>
    static readonly object skip = new();

    static readonly Lock gate = new();
    static readonly Dictionary<Type, Func<object, object?>> registered = [];
    static readonly Dictionary<Type, ReflectiveLayout> layouts = [];

    static StateCopy()
    {
        // What never changes can be shared. A rectangle is a node's own.
        Register<AnimationCurve>(static curve => curve);
        Register<Version>(static version => version);
        Register<Uri>(static address => address);
        Register<StringBuilder>(static text => new(text.ToString()));
        Register<UiRect>(static rect => rect);
    }

    [return: NotNullIfNotNull(nameof(source))]
    public static T? Copy<T>(T? source) where T : class => new StateCopyContext().Copy(source);

    /// <summary>Makes an object that already exists like another of its type; false when only a copy can do that.</summary>
    public static bool TryReplay<T>(T? target, T? source) where T : class => new StateCopyContext().TryReplay(target, source);

    /// <summary>For types whose state can't be copied field by field. Counts for exactly this type, not for derived ones.</summary>
    public static void Register<T>(Func<T, T> copier) where T : class
    {
        ArgumentNullException.ThrowIfNull(copier);
        lock (gate) registered[typeof(T)] = source => copier((T)source);
    }

    /// <summary>Copies a value whose type is not known where the code is written.</summary>
    public static T CopyAny<T>(T value, StateCopyContext context) =>
        typeof(T).IsValueType ? StateValue.Capture(value) : (T)context.CopyObject(value)!;

    public static bool TryReplayAny<T>(T target, T source, StateCopyContext context) =>
        !typeof(T).IsValueType && context.TryReplayObject(target, source);

    /// <summary>Fills a new list, without an announcement where the list offers that.</summary>
    public static TList FillList<TList, T>(TList list, T[] items) where TList : ICollection<T>
    {
        if (list is IStateCollectionMutationSink<T> sink) sink.ReplaceStateContents(items, items.Length);
        else foreach (var item in items) list.Add(item);
        return list;
    }

    /// <summary>Copies of all items, in order.</summary>
    internal static T[] CopyItems<T>(IReadOnlyList<T>? source, StateCopyContext context)
    {
        if (source is null || source.Count == 0) return [];
        var items = new T[source.Count];
        for (var i = 0; i < items.Length; i++) items[i] = CopyAny(source[i], context);
        return items;
    }

    /// <summary>Makes a state list like another: values as a whole, objects one by one, so that they keep their identity.</summary>
    public static void ReplayAnyItems<T>(StateList<T> target, IReadOnlyList<T>? source, StateCopyContext context)
    {
        if (StateEquality<T>.ByValue || typeof(T).IsAssignableTo(typeof(EngineObject))) target.ReplaceAll(CopyItems(source, context));
        else context.ReplayReferenceItems(target, source);
    }

    /// <summary>Copies the stored fields of an object that does not copy itself. Needs a parameterless constructor, of any visibility.</summary>
    public static object CopyByReflection(object source, StateCopyContext context)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(context);
        var layout = LayoutOf(source.GetType());
        var copy = layout.CreateInstance();
        context.Register(source, copy);
        layout.CopyFields(source, copy, context);
        return copy;
    }

    internal static object CopyForeign(object source, StateCopyContext context)
    {
        if (source is ValueType) return CopyStruct(source, context);
        Func<object, object?>? copier;
        lock (gate) copier = registered.GetValueOrDefault(source.GetType());
        if (copier is null) return CopyCollection(source, context) ?? CopyByReflection(source, context);

        var copy = copier(source)
            ?? throw new InvalidOperationException($"The copier registered for '{source.GetType()}' returned null.");
        context.Register(source, copy);
        return copy;
    }
}
