using System.Runtime.CompilerServices;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>
/// How the container comes by an object: by default it makes one, when it is first asked for, and keeps it. The methods change that.
/// </summary>
public sealed class Binding
{
    const int CompileAfter = 16;

    readonly Container m_owner;
    object? m_instance;
    bool m_isReady;
    bool m_isCreating;
    bool m_isPerRequest;
    Func<Container, object>? m_make;
    object?[] m_arguments = [];
    Compiled? m_compiled;
    int m_uses;

    internal Binding(Container owner, Type type, object? id)
    {
        m_owner = owner;
        Type = type;
        Id = id;
    }

    /// <summary>The class of the object, or the contract when only its source knows more.</summary>
    internal Type Type { get; }
    internal object? Id { get; }
    internal Type? Target { get; private set; }
    internal bool IsEager { get; private set; }

    /// <summary>Under how many contracts the container knows it: 0 after all were unbound.</summary>
    internal int ContractCount { get; set; }

    /// <summary>Made by calling its constructor, with nothing given by hand: the container knows all that it will need.</summary>
    internal bool IsPlain => m_make is null && m_instance is null && m_arguments.Length == 0;
    internal bool IsPerRequest => m_isPerRequest;
    internal bool IsReady => m_isReady;

    internal bool IsOwnedBy(Container container) => m_owner == container;

    /// <summary>An object that exists already. Its own members are filled only if it is queued for that.</summary>
    public Binding From(object instance)
    {
        m_instance = Checked(instance);
        return this;
    }

    public Binding From(Func<Container, object> make)
    {
        m_make = make;
        return this;
    }

    /// <summary>The component of a new copy of a template, in a named group of the context's nodes ("Field/Cells").</summary>
    public Binding FromTemplate(ITemplate template, string group = "") => From(c => c.Instantiate(template, c.Group(group), m_arguments));

    /// <summary>A new component on a node of its own.</summary>
    public Binding FromNewNode(string name = "") => From(c =>
    {
        var node = new Node(name.Length > 0 ? name : Type.Name);
        var component = c.AddComponent(node, Type, m_arguments);
        c.Place(node, null);
        return component;
    });

    /// <summary>Values for what the container doesn't know. See <see cref="Argument"/>.</summary>
    public Binding WithArguments(params object?[] arguments)
    {
        m_arguments = arguments;
        return this;
    }

    /// <summary>Makes a new object each time, instead of keeping one.</summary>
    public Binding PerRequest()
    {
        m_isPerRequest = true;
        return this;
    }

    /// <summary>Makes the object when the container starts.</summary>
    public Binding Eager()
    {
        IsEager = true;
        return this;
    }

    /// <summary>Gives the object to one class only, before what is bound for everybody.</summary>
    public Binding OnlyFor<T>()
    {
        Target = typeof(T);
        return this;
    }

    /// <summary>Tells what the object, or what a factory makes, will want and not find.</summary>
    internal void AddMissing(List<string> faults)
    {
        if (m_make is not null || m_instance is not null && !m_owner.IsQueued(m_instance)) return;
        faults.AddRange(m_owner.MissingFor(m_instance?.GetType() ?? Type, m_arguments.Select(a => Argument.From(a).Type), m_instance is null));
        if (FactoryTypes.Of(Type) is var (product, given)) faults.AddRange(m_owner.MissingFor(product, given, isMade: true));
    }

    internal object Get()
    {
        if (m_isReady) return m_instance!;
        if (m_isPerRequest) return GetNew();
        if (m_instance is null) return GetFirst();
        // Made, but not yet filled, when something that it wants asks for it in turn: circles of members are allowed.
        if (m_isCreating) return m_instance;
        m_isReady = true;
        m_owner.InjectIfQueued(m_instance);
        return m_instance;
    }

    object GetFirst()
    {
        if (m_isCreating) throw new BindingException($"{Names.Of(Type)} needs itself to be made{m_owner.Path}.");
        m_isCreating = true;
        try
        {
            m_instance = Make(made => m_instance = made);
            m_isReady = true;
            return m_instance;
        }
        finally
        {
            m_isCreating = false;
            if (!m_isReady) m_instance = null;
        }
    }

    object GetNew()
    {
        if (m_compiled is { } compiled)
        {
            if (compiled.Version == m_owner.Version) return compiled.Make();
            (m_compiled, m_uses) = (null, 0);
        }
        if (!IsPlain || !RuntimeFeature.IsDynamicCodeCompiled || ++m_uses <= CompileAfter) return Make(null);
        m_compiled = new Compiled(m_owner, this);
        return m_compiled.Make();
    }

    object Make(Action<object>? made) =>
        m_make is null ? m_owner.Create(Type, m_arguments, made) : Checked(m_make(m_owner));

    object Checked(object? instance) => Type.IsInstanceOfType(instance)
        ? instance
        : throw new BindingException($"{instance ?? "null"} is no {Names.Of(Type)}.");
}
