namespace Zarnock.Engine.Scenes;

/// <summary>Builds a tree of nodes, anew each time it is asked.</summary>
public interface ITemplate
{
    /// <summary>The class of the component that stands for the tree.</summary>
    Type ComponentType { get; }

    /// <summary>A fresh tree, by its component. It still sleeps: it wakes when it comes into a scene.</summary>
    Component Create();
}

/// <summary>
/// A template of which only a base class or an interface of its component matters: a field for widgets takes the template of any widget.
/// </summary>
public interface ITemplate<out T> : ITemplate where T : class
{
    new T Create();
}
