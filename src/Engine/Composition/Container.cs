using System.Collections;
using System.Reflection;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>
/// Knows how to come by every service, and makes, fills and ends them. A child container finds what it lacks in its parent.
/// <code>
/// container.Bind&lt;IClock, GameClock&gt;();
/// container.BindAll&lt;TimeManager&gt;().Eager();
/// var clock = container.Resolve&lt;IClock&gt;();
/// </code>
/// </summary>
public sealed partial class Container : IDisposable
{
    const int PathLimit = 200;

    static readonly MethodInfo s_lazy = typeof(Container).GetMethod(nameof(MakeLazy), BindingFlags.Instance | BindingFlags.NonPublic)!;

    readonly Dictionary<Type, List<Binding>> m_bindings = [];
    readonly List<Binding> m_inOrder = [];
    // The objects being made, to tell in an error who needed what is missing.
    readonly Stack<Type> m_path;
    // What was found for a contract without an id, good until a binding changes.
    readonly Dictionary<Type, Binding?> m_found = [];
    int m_foundVersion;
    int m_changes;

    public Container(Container? parent = null)
    {
        Parent = parent;
        m_path = parent?.m_path ?? new();
        Signals = new(parent?.Signals);
        DefaultParent = parent?.DefaultParent;
        m_scene = parent?.m_scene;
    }

    public Container? Parent { get; }

    /// <summary>They reach the whole tree of containers. What is subscribed here ends with this one.</summary>
    public SignalBus Signals { get; }

    /// <summary>Changes with every change of a binding here or above.</summary>
    internal int Version => m_changes + (Parent?.Version ?? 0);

    internal string Path => string.Concat(m_path.Select(t => $", needed by {Names.Of(t)}"));

    /// <summary>Binds a class under its own name.</summary>
    public Binding Bind<T>(object? id = null) => Bind(typeof(T), [typeof(T)], id);

    public Binding Bind<TContract, T>(object? id = null) where T : TContract => Bind(typeof(T), [typeof(TContract)], id);

    /// <summary>Binds a class under all its interfaces.</summary>
    public Binding BindInterfaces<T>(object? id = null) => Bind(typeof(T), typeof(T).GetInterfaces(), id);

    /// <summary>Binds a class under its own name and all its interfaces: all of them lead to the same object.</summary>
    public Binding BindAll<T>(object? id = null) => Bind(typeof(T), [typeof(T), .. typeof(T).GetInterfaces()], id);

    /// <summary>Binds an existing object under its class and all its interfaces.</summary>
    public Binding BindAll(object instance, object? id = null)
    {
        var type = instance.GetType();
        return Bind(type, [type, .. type.GetInterfaces()], id).From(instance);
    }

    public Binding Bind(Type type, IEnumerable<Type> contracts, object? id = null)
    {
        var binding = new Binding(this, type, id);
        foreach (var contract in contracts)
        {
            if (!contract.IsAssignableFrom(type)) throw new BindingException($"{Names.Of(type)} is no {Names.Of(contract)}.");
            if (!m_bindings.TryGetValue(contract, out var bindings)) m_bindings[contract] = bindings = [];
            bindings.Add(binding);
            binding.ContractCount++;
        }
        m_inOrder.Add(binding);
        m_changes++;
        return binding;
    }

    /// <summary>Binds a contract anew, in place of what this container had for it.</summary>
    public Binding Rebind<TContract, T>(object? id = null) where T : TContract
    {
        Unbind<TContract>(id);
        return Bind<TContract, T>(id);
    }

    /// <summary>Forgets what this container has for a contract. Other contracts of the same object stay.</summary>
    public void Unbind<T>(object? id = null) => Unbind(typeof(T), b => Equals(b.Id, id));

    /// <summary>Forgets the bindings of one class under its interfaces. It stays bound under its own name.</summary>
    public void UnbindInterfaces<T>()
    {
        foreach (var contract in typeof(T).GetInterfaces()) Unbind(contract, b => b.Type == typeof(T));
    }

    /// <summary>Puts an object in front of what is bound for a contract. The new one receives the old one.</summary>
    public Binding Decorate<TContract, T>() where T : TContract
    {
        var inner = Find(typeof(TContract), null, null) ?? throw new BindingException($"No {Names.Of(typeof(TContract))} to decorate.");
        Unbind<TContract>();
        return Bind<TContract, T>().From(c => c.Create<T>(new Argument(typeof(TContract), inner.Get()))!);
    }

    public bool Has<T>(object? id = null) => Find(typeof(T), id, null) is not null;

    public T Resolve<T>(object? id = null) => (T)Resolve(typeof(T), id);

    public object Resolve(Type type, object? id = null) =>
        (id is null ? FindAgain(type) : Find(type, id, null))?.Get() ?? ResolveNeed(new Need(type, id, false, null, ""), null)!;

    /// <summary>Null, or the default value, when nothing is bound.</summary>
    public T? TryResolve<T>(object? id = null) => Find(typeof(T), id, null) is { } binding ? (T)binding.Get() : default;

    /// <summary>What every binding of a contract leads to, here and above, in the order of binding.</summary>
    public T[] ResolveAll<T>(object? id = null) => (T[])ResolveAll(typeof(T), id);

    /// <summary>Makes an object of a class that need not be bound, with some of its needs given by hand. See <see cref="Argument"/>.</summary>
    public T Create<T>(params object?[] arguments) => (T)Create(typeof(T), arguments);

    public object Create(Type type, params object?[] arguments) => Create(type, arguments, null);

    /// <summary>Fills the marked members of an object and calls its marked methods.</summary>
    public void Inject(object target, params object?[] arguments)
    {
        var given = GivenTo(arguments);
        FillWith(target, given);
        ThrowIfLeft(given, target.GetType());
        if (target is not Animator animator) return;
        foreach (var behaviour in animator.Behaviours) Inject(behaviour);
    }

    /// <summary>A copy of a template, filled before it wakes up, under a parent or else where the context puts its nodes.</summary>
    public T Instantiate<T>(ITemplate<T> template, Node? parent = null, params object?[] arguments) where T : class =>
        (T)(object)Instantiate((ITemplate)template, parent, arguments);

    public Component Instantiate(ITemplate template, Node? parent = null, params object?[] arguments)
    {
        var component = template.Create();
        InjectTree(component.Node, component, arguments);
        Place(component.Node, parent);
        return component;
    }

    /// <summary>A new component on a node, filled before it wakes up.</summary>
    public T AddComponent<T>(Node node, params object?[] arguments) where T : Component => (T)AddComponent(node, typeof(T), arguments);

    public Component AddComponent(Node node, Type type, params object?[] arguments)
    {
        var component = (Component)Create(type, arguments);
        node.Add(component);
        return component;
    }

    void Unbind(Type contract, Predicate<Binding> isMeant)
    {
        if (!m_bindings.TryGetValue(contract, out var bindings)) return;
        foreach (var binding in bindings.FindAll(isMeant))
        {
            bindings.Remove(binding);
            binding.ContractCount--;
        }
        m_changes++;
    }

    Binding? FindAgain(Type contract)
    {
        if (m_foundVersion != Version)
        {
            m_found.Clear();
            m_foundVersion = Version;
        }
        if (!m_found.TryGetValue(contract, out var binding)) m_found[contract] = binding = Find(contract, null, null);
        return binding;
    }

    /// <summary>The sole binding that fits, here or in the nearest container above; null when there is none.</summary>
    internal Binding? Find(Type contract, object? id, Type? target)
    {
        for (var container = this; container is not null; container = container.Parent)
        {
            if (!container.m_bindings.TryGetValue(contract, out var bindings)) continue;
            Binding? found = null;
            var count = 0;
            foreach (var binding in bindings)
            {
                if (binding.Id is null ? id is not null : !binding.Id.Equals(id)) continue;
                if (binding.Target is null)
                {
                    found ??= binding;
                    count++;
                }
                else if (binding.Target.IsAssignableFrom(target))
                {
                    return binding;
                }
            }
            if (count > 1)
                throw new BindingException($"{count} bindings fit {new Need(contract, id, false, null, "")}, where one is wanted{Path}.");
            if (found is not null) return found;
        }
        return null;
    }

    /// <summary>What something asks for: a binding, several of them as a list, a part of the container itself, or a default.</summary>
    internal object? ResolveNeed(Need need, Type? target)
    {
        if (Find(need.Type, need.Id, target) is { } binding) return binding.Get();
        if (need.Type == typeof(Container)) return this;
        if (need.Type == typeof(SignalBus)) return Signals;
        if (ItemOf(need.Type) is { } item)
        {
            var all = ResolveAll(item, need.Id);
            return need.Type.IsInstanceOfType(all) ? all : Activator.CreateInstance(need.Type, all);
        }
        if (need.Type.IsGenericType && need.Type.GetGenericTypeDefinition() == typeof(Lazy<>))
            return s_lazy.MakeGenericMethod(need.Type.GetGenericArguments()).Invoke(this, [need.Id]);
        if (need.IsOptional) return need.Default;
        throw new BindingException($"Nothing is bound for {need}{(need.Where.Length > 0 ? $" ({need.Where})" : "")}{Path}.");
    }

    /// <summary>Makes an object; <paramref name="made"/> hears of it before its members are filled.</summary>
    internal object Create(Type type, object?[] arguments, Action<object>? made)
    {
        var injector = Injector.Of(type);
        if (injector.Constructor is null) throw new BindingException($"{Names.Of(type)} can't be made{Path}.");
        if (m_path.Count > PathLimit) throw new BindingException($"{Names.Of(type)} needs itself to be made{Path}.");
        m_path.Push(type);
        try
        {
            var given = GivenTo(arguments);
            var parameters = new object?[injector.Parameters.Length];
            for (var i = 0; i < parameters.Length; i++) parameters[i] = Get(injector.Parameters[i], type, given);
            var instance = injector.Create(parameters);
            made?.Invoke(instance);
            if (injector.IsFilled) FillWith(instance, given);
            ThrowIfLeft(given, type);
            return instance;
        }
        finally
        {
            m_path.Pop();
        }
    }

    internal object Fill(object target) => FillWith(target, null);

    /// <summary>Hangs a finished tree where it belongs: it wakes up there.</summary>
    internal void Place(Node node, Node? parent)
    {
        if ((parent ?? DefaultParent) is { } above) above.Add(node);
        else Scene.Add(node);
    }

    Lazy<T> MakeLazy<T>(object? id) => new(() => Resolve<T>(id));

    object FillWith(object target, List<Argument>? given)
    {
        var type = target.GetType();
        var injector = Injector.Of(type);
        foreach (var (need, set) in injector.Members)
        {
            var value = Get(need, type, given);
            if (value is not null || !need.IsOptional) set(target, value);
        }
        if (injector.IsTold) ((IInjected)target).OnInjected();
        return target;
    }

    object? Get(Need need, Type target, List<Argument>? given)
    {
        var index = given?.FindIndex(a => need.Type.IsAssignableFrom(a.Type)) ?? -1;
        if (index < 0) return ResolveNeed(need, target);
        var value = given![index].Value;
        given.RemoveAt(index);
        return value;
    }

    static List<Argument>? GivenTo(object?[] arguments) => arguments.Length == 0 ? null : [.. arguments.Select(Argument.From)];

    static void ThrowIfLeft(List<Argument>? given, Type type)
    {
        if (given is { Count: > 0 }) throw new BindingException($"{Names.Of(type)} has no use for a given {Names.Of(given[0].Type)}.");
    }

    Array ResolveAll(Type item, object? id)
    {
        var bindings = new List<Binding>();
        Collect(this);
        var all = Array.CreateInstance(item, bindings.Count);
        for (var i = 0; i < bindings.Count; i++) all.SetValue(bindings[i].Get(), i);
        return all;

        void Collect(Container container)
        {
            if (container.Parent is not null) Collect(container.Parent);
            if (container.m_bindings.TryGetValue(item, out var own)) bindings.AddRange(own.Where(b => Equals(b.Id, id) && b.Target is null));
        }
    }

    /// <summary>The item type of the lists that the container fills.</summary>
    static Type? ItemOf(Type type)
    {
        if (type.IsSZArray) return type.GetElementType();
        if (!type.IsGenericType || !typeof(IEnumerable).IsAssignableFrom(type)) return null;
        var item = type.GetGenericArguments()[0];
        return type.IsAssignableFrom(item.MakeArrayType()) || type == typeof(List<>).MakeGenericType(item) ? item : null;
    }
}
