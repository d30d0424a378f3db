namespace Zarnock.Engine.Scenes;

/// <summary>Builds a tree of nodes, anew each time it is asked.</summary>
public abstract class Template
{
    private protected Template() { }

    /// <summary>The component that stands for the tree.</summary>
    public abstract Type ComponentType { get; }

    /// <summary>A fresh tree that still sleeps: it wakes when it comes into a scene.</summary>
    public abstract Component Create();
}

/// <summary>A template whose tree is known by one component of its root.</summary>
public abstract class Template<T> : Template where T : Component, new()
{
    public sealed override Type ComponentType => typeof(T);

    public sealed override T Create()
    {
        var component = new T();
        var root = Build(component);
        if (!component.IsAttached || component.Node != root)
            throw new InvalidOperationException($"{GetType().Name} must put its {typeof(T).Name} on the root that it returns.");
        return component;
    }

    /// <summary>Builds the tree around <paramref name="component"/>, which the root node must hold.</summary>
    protected abstract Node Build(T component);
}
