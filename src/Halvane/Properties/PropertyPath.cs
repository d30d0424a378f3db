namespace Halvane;

/// <summary>A writable property that is reached from a root object through others.</summary>
public sealed partial class PropertyPath
{
    readonly object root;
    readonly IPropertyReader[] parents;

    PropertyPath(object root, IPropertyReader[] parents, IPropertyAccessor accessor, string path)
    {
        this.root = root;
        this.parents = parents;
        Accessor = accessor;
        Path = path;
    }

    public IPropertyAccessor Accessor { get; }

    /// <summary>The entries' own names joined by dots, however the path was written.</summary>
    public string Path { get; }

    public Type ValueType => Accessor.ValueType;

    /// <summary>The object that has the property now: another one when something on the way was replaced.</summary>
    public object? Owner
    {
        get
        {
            object? owner = root;
            foreach (var parent in parents) owner = parent.ReadObject(owner);
            return owner;
        }
    }

    /// <summary>Null when the path leads to no writable property.</summary>
    public static PropertyPath? Resolve(object? root, string? path)
    {
        var parents = new List<IPropertyReader>();
        if (!PropertyAccessors.TryResolve(root, path, parents, writable: true, out _, out var leaf)) return null;
        var names = string.Join('.', parents.Append(leaf).Select(entry => entry.Name));
        return new(root!, [.. parents], (IPropertyAccessor)leaf, names);
    }

    /// <summary>Adds the path of every writable property under an object.</summary>
    public static void Collect(object? root, List<PropertyPath> paths) => new Collector(root, paths).Visit(root, "");

    public static object? FindNode(object? root, StateNodeId id)
    {
        if (!id.IsValid) return root;
        if (root is not IPropertyGraph graph) return null;
        var nodes = new List<PropertyNode>();
        graph.CollectPropertyNodes(nodes);
        return FindNode(nodes, id);
    }

    public static object? FindNode(IReadOnlyList<PropertyNode> nodes, StateNodeId id)
    {
        foreach (var node in nodes)
            if (node.Id == id) return node.Owner;
        return null;
    }

    /// <summary>Ties the property to the object that has it now.</summary>
    public PropertyBinding Bind()
    {
        var builder = new Builder(this);
        Accessor.Visit(builder);
        return builder.Binding!;
    }

    /// <summary>The accessor knows the types, so it makes the binding through this.</summary>
    sealed class Builder(PropertyPath path) : IPropertyAccessorVisitor
    {
        public PropertyBinding? Binding;

        public void Visit<TOwner, TValue>(
            IPropertyAccessor property, Func<TOwner, TValue> get, Action<TOwner, TValue> set, PropertyValueAdapter<TValue> values) =>
            Binding = new Binding<TOwner, TValue>(path, get, set, values);
    }

    sealed class Collector(object? root, List<PropertyPath> paths)
    {
        readonly HashSet<string> seen = [];
        readonly List<object> ancestors = [];
        readonly List<IPropertyReader> chain = [];

        public void Visit(object? owner, string prefix)
        {
            if (owner is not IPropertySource source || ReferenceIdentity.Contains(ancestors, owner)) return;
            ancestors.Add(owner);
            IPropertyReader[] parents = [.. chain];
            var properties = source.PropertyAccessors;

            // From the end, so that an entry is met before those that it hides.
            for (var i = properties.Length - 1; i >= 0; i--)
            {
                var key = prefix + properties[i].Name;
                if (seen.Add(key) && properties[i] is IPropertyAccessor accessor) paths.Add(new(root!, parents, accessor, key));
            }
            for (var i = properties.Length - 1; i >= 0; i--)
            {
                var entry = properties[i];
                if (entry.ValueType.IsValueType || PropertyAccessors.Find(properties, entry.Name) != entry) continue;
                chain.Add(entry);
                Visit(entry.ReadObject(owner), $"{prefix}{entry.Name}.");
                chain.RemoveAt(chain.Count - 1);
            }
            ancestors.RemoveAt(ancestors.Count - 1);
        }
    }
}
