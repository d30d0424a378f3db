namespace Zarnock.Engine.Scenes;

/// <summary>A template whose tree is known by one component of its root.</summary>
public abstract class Template<T> : ITemplate<T> where T : Component, new()
{
    public Type ComponentType => typeof(T);

    public T Create()
    {
        var component = new T();
        var root = Build(component);
        if (!component.IsAttached || component.Node != root)
            throw new InvalidOperationException($"{GetType().Name} must put its {typeof(T).Name} on the root that it returns.");
        return component;
    }

    Component ITemplate.Create() => Create();

    /// <summary>Builds the tree around <paramref name="component"/>, which the root node must hold.</summary>
    protected abstract Node Build(T component);
}

public static class Template
{
    /// <summary>
    /// The one template of a class, for fields that hold a template: <c>ITemplate&lt;Cell&gt; m_cell = Template.Of&lt;CellTemplate&gt;()</c>.
    /// Pools know a template by its identity, so that a new one for each owner would be a new pool for each.
    /// </summary>
    public static T Of<T>() where T : class, ITemplate, new() => Shared<T>.Template;

    static class Shared<T> where T : class, ITemplate, new()
    {
        public static readonly T Template = new();
    }
}
