using System.Collections.Concurrent;
using System.Reflection;

namespace Zarnock.Engine.Composition;

/// <summary>What a class wants: from its constructor, in its marked members, in its marked methods. Found out once for each class.</summary>
sealed class Injector
{
    const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Declared = Instance | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, Injector> s_injectors = new();

    readonly ConstructorInvoker? m_create;

    Injector(Type type)
    {
        if (!type.IsAbstract && FindConstructor(type) is { } constructor)
        {
            Constructor = constructor;
            Parameters = Array.ConvertAll(constructor.GetParameters(), Need.Of);
            m_create = ConstructorInvoker.Create(constructor);
        }
        // What the base class wants comes first, and is found out once for all that are derived from it.
        var inherited = type.BaseType is { } baseType && baseType != typeof(object) ? Of(baseType) : null;
        List<(Need, Action<object, object?>)> members = [.. inherited?.Members ?? []];
        List<(Need[], MethodInvoker)> methods = [.. inherited?.Methods ?? []];
        foreach (var field in type.GetFields(Declared))
            if (MarkOf(field) is { } inject) members.Add((Need.Of(field, field.FieldType, inject), field.SetValue));
        foreach (var property in type.GetProperties(Declared))
            if (MarkOf(property) is { } inject) members.Add((Need.Of(property, property.PropertyType, inject), property.SetValue));
        foreach (var method in type.GetMethods(Declared))
            // An override runs in the place of the method that it overrides.
            if (MarkOf(method) is not null && !IsOverrideOfMarked(method)) methods.Add((Array.ConvertAll(method.GetParameters(), Need.Of), MethodInvoker.Create(method)));
        Members = [.. members];
        Methods = [.. methods];
    }

    public static Injector Of(Type type) => s_injectors.GetOrAdd(type, static t => new Injector(t));

    /// <summary>Null for classes that can't be made.</summary>
    public ConstructorInfo? Constructor { get; }
    public Need[] Parameters { get; } = [];
    public (Need Need, Action<object, object?> Set)[] Members { get; }
    public (Need[] Parameters, MethodInvoker Invoker)[] Methods { get; }

    public bool HasMembers => Members.Length + Methods.Length > 0;

    public IEnumerable<Need> AllNeeds => Parameters.Concat(Members.Select(m => m.Need)).Concat(Methods.SelectMany(m => m.Parameters));

    public object Create(Span<object?> arguments) => m_create!.Invoke(arguments);

    /// <summary>Asking whether there is one costs far less than asking for it, and few members have one.</summary>
    static InjectAttribute? MarkOf(MemberInfo member) => member.IsDefined(typeof(InjectAttribute), inherit: false) ? member.GetCustomAttribute<InjectAttribute>(inherit: false) : null;

    static ConstructorInfo? FindConstructor(Type type)
    {
        var all = type.GetConstructors(Instance);
        if (Array.Find(all, c => c.IsDefined(typeof(InjectAttribute))) is { } marked) return marked;
        var open = Array.FindAll(all, c => c.IsPublic);
        return (open.Length > 0 ? open : all).MinBy(c => c.GetParameters().Length);
    }

    static bool IsOverrideOfMarked(MethodInfo method) =>
        method.GetBaseDefinition() is var first && first != method && first.IsDefined(typeof(InjectAttribute), inherit: false);
}
