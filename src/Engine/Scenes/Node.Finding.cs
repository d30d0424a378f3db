namespace Zarnock.Engine.Scenes;

public sealed partial class Node
{
    /// <summary>The first component of a type or interface, or null.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in m_components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first component of a type on this node or the nearest one above it.</summary>
    public T? FindAbove<T>(bool inactive = false) where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if ((inactive || node.ActiveInHierarchy) && node.GetComponent<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of a type on this node or below it, depth first.</summary>
    public T? FindBelow<T>(bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInHierarchy) return null;
        if (GetComponent<T>() is { } own) return own;
        foreach (var child in m_children)
            if (child.FindBelow<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>Adds all components of a type on this node and below it to a list, in the order of the tree.</summary>
    public void FindAllBelow<T>(List<T> found, bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInHierarchy) return;
        foreach (var component in m_components)
            if (component is T match) found.Add(match);
        foreach (var child in m_children) child.FindAllBelow(found, inactive);
    }

    public List<T> FindAllBelow<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        FindAllBelow(found, inactive);
        return found;
    }

    /// <summary>A node below this one by the names on the way to it: "Body/Title". Inactive ones count.</summary>
    public Node? FindPath(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            node = node.FindChild(path.AsSpan(part));
            if (node is null) return null;
        }
        return node;
    }

    /// <summary>The first node of a name, this one included, depth first. Inactive ones count.</summary>
    public Node? FindName(string name)
    {
        if (Name == name) return this;
        foreach (var child in m_children)
            if (child.FindName(name) is { } found) return found;
        return null;
    }

    /// <summary>The first active node with a tag, this one included, depth first.</summary>
    public Node? FindTag(string tag)
    {
        if (!ActiveInHierarchy) return null;
        if (Tag == tag) return this;
        foreach (var child in m_children)
            if (child.FindTag(tag) is { } found) return found;
        return null;
    }

    Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in m_children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }
}
