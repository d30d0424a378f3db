using System.Reflection;

namespace Zarnock.Engine.Composition;

/// <summary>What a class wants: from its constructor, and in its marked members. Found out once for each class.</summary>
sealed class Injector
{
    const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Declared = Instance | BindingFlags.DeclaredOnly;

    static readonly TypeNotes<Injector> s_injectors = new(static type => new(type));

    readonly Type m_type;
    ConstructorInvoker? m_create;

    Injector(Type type)
    {
        m_type = type;
        // What the base class wants comes first, and is found out once for all that are derived from it.
        var inherited = type.BaseType is { } baseType && baseType != typeof(object) ? Of(baseType) : null;
        List<(Need, Action<object, object?>)> members = [.. inherited?.Members ?? []];
        if (!InjectedMembers.TryGet(type, out var declared))
        {
            foreach (var field in type.GetFields(Declared))
                if (MarkOf(field) is { } inject) members.Add((Need.Of(new InjectedMember(field.FieldType, field.Name, inject.Id, inject.Optional)), field.SetValue));
            foreach (var property in type.GetProperties(Declared))
                if (MarkOf(property) is { } inject) members.Add((Need.Of(new InjectedMember(property.PropertyType, property.Name, inject.Id, inject.Optional)), property.SetValue));
        }
        else if (declared is not null)
        {
            foreach (var (i, member) in declared.Find().Index()) members.Add((Need.Of(member), (target, value) => declared.Fill(target, i, value)));
        }
        Members = [.. members];
        IsTold = type.IsAssignableTo(typeof(IInjected));
    }

    public static Injector Of(Type type) => s_injectors[type];

    /// <summary>Null for classes that can't be made. Most components are never made here, so it is looked for when it is wanted.</summary>
    public ConstructorInfo? Constructor => field ??= m_type.IsAbstract ? null : FindConstructor(m_type);

    public Need[] Parameters => field ??= Array.ConvertAll(Constructor?.GetParameters() ?? [], Need.Of);

    public (Need Need, Action<object, object?> Set)[] Members { get; }
    /// <summary>It is an <see cref="IInjected"/>.</summary>
    public bool IsTold { get; }

    public bool IsFilled => IsTold || Members.Length > 0;

    public IEnumerable<Need> AllNeeds => Parameters.Concat(Members.Select(m => m.Need));

    public object Create(Span<object?> arguments) => (m_create ??= ConstructorInvoker.Create(Constructor!)).Invoke(arguments);

    /// <summary>Asking whether there is one costs far less than asking for it, and few members have one.</summary>
    static InjectAttribute? MarkOf(MemberInfo member) =>
        member.IsDefined(typeof(InjectAttribute), inherit: false) ? member.GetCustomAttribute<InjectAttribute>(inherit: false) : null;

    static ConstructorInfo? FindConstructor(Type type)
    {
        var all = type.GetConstructors(Instance);
        if (Array.Find(all, c => c.IsDefined(typeof(InjectAttribute))) is { } marked) return marked;
        var open = Array.FindAll(all, c => c.IsPublic);
        return (open.Length > 0 ? open : all).MinBy(c => c.GetParameters().Length);
    }
}
