using System.Linq.Expressions;
using System.Reflection;

namespace Zarnock.Engine.Composition;

/// <summary>
/// The making of an often requested object as one piece of code: constructors call each other and finished objects stand in it as they are.
/// It holds until a binding of the container, or of one above it, changes.
/// </summary>
sealed class Compiled
{
    const int DepthLimit = 20;

    static readonly MethodInfo s_get = typeof(Binding).GetMethod(nameof(Binding.Get), BindingFlags.Instance | BindingFlags.NonPublic)!;
    static readonly MethodInfo s_resolve = typeof(Container).GetMethod(nameof(Container.ResolveNeed), BindingFlags.Instance | BindingFlags.NonPublic)!;
    static readonly MethodInfo s_fill = typeof(Container).GetMethod(nameof(Container.Fill), BindingFlags.Instance | BindingFlags.NonPublic)!;

    readonly Container m_container;

    public Compiled(Container container, Binding binding)
    {
        m_container = container;
        Version = container.Version;
        Make = Expression.Lambda<Func<object>>(New(binding, 0)).Compile();
    }

    public int Version { get; }
    public Func<object> Make { get; }

    Expression New(Binding binding, int depth)
    {
        var injector = Injector.Of(binding.Type);
        if (injector.Constructor is null) throw new BindingException($"{Names.Of(binding.Type)} can't be made.");
        var made = Expression.New(injector.Constructor, injector.Parameters.Select(p => Get(p, binding.Type, depth + 1)));
        return injector.IsFilled ? Expression.Call(Expression.Constant(m_container), s_fill, made) : made;
    }

    Expression Get(Need need, Type target, int depth)
    {
        var binding = m_container.Find(need.Type, need.Id, target);
        // What another container made must find its own needs there.
        Expression value = binding switch
        {
            null => Expression.Call(Expression.Constant(m_container), s_resolve, Expression.Constant(need), Expression.Constant(target)),
            { IsPerRequest: true, IsPlain: true } when binding.IsOwnedBy(m_container) && depth < DepthLimit => New(binding, depth),
            { IsReady: true } => Expression.Constant(binding.Get()),
            _ => Expression.Call(Expression.Constant(binding), s_get),
        };
        return value.Type == need.Type ? value : Expression.Convert(value, need.Type);
    }
}
