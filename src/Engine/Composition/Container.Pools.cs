using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

public sealed partial class Container
{
    readonly List<IMemoryPool> m_pools = [];

    /// <summary>Binds a factory whose objects are copies of a template, placed in a named group of the context's nodes.</summary>
    public Binding BindFactory<TFactory>(ITemplate template, string group = "", object? id = null) =>
        Bind<TFactory>(id).WithArguments(new TemplateSource(template, group));

    /// <summary>Binds a pool of components made from a template, placed in a named group of the context's nodes: "Field/Cells".</summary>
    public Binding BindPool<T, TPool>(ITemplate<T> template, int initial = 0, string group = "", object? id = null)
        where T : Component where TPool : MemoryPool<T> =>
        Bind<TPool>(id).From(c =>
        {
            var pool = c.Create<TPool>(new PoolSettings(initial), new TemplateFactory<T>(c, template, group));
            c.m_pools.Add(pool);
            return pool;
        });

    public Binding BindPool<T>(ITemplate<T> template, int initial = 0, string group = "", object? id = null) where T : Component =>
        BindPool<T, NodePool<T>>(template, initial, group, id);

    /// <summary>Ends what waits in the pools. It is made anew when it is wanted.</summary>
    internal void ClearPools()
    {
        foreach (var pool in m_pools) pool.Clear();
    }

    sealed class TemplateFactory<T>(Container container, ITemplate<T> template, string group) : IFactory<T> where T : class
    {
        public T Create() => container.Instantiate(template, container.Group(group));
    }
}
