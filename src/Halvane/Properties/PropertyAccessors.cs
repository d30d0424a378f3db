using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>
/// Finds properties by name and by path: names joined by dots, each read from the object before it. A name may hold dots itself, so the
/// longest one that fits is taken.
/// </summary>
public static class PropertyAccessors
{
    public static readonly IPropertyReader[] None = [];

    public static IPropertyReader? Find(IPropertyReader[] properties, string? name) => name is null ? null : Find(properties, name.AsSpan());

    /// <summary>By the entries' names first, then by their public names; the last one wins.</summary>
    internal static IPropertyReader? Find(IPropertyReader[] properties, ReadOnlySpan<char> name)
    {
        for (var i = properties.Length - 1; i >= 0; i--)
            if (name.SequenceEqual(properties[i].Name)) return properties[i];
        for (var i = properties.Length - 1; i >= 0; i--)
            if (name.SequenceEqual(properties[i].PropertyName)) return properties[i];
        return null;
    }

    public static object? Read(object root, string path)
    {
        ArgumentNullException.ThrowIfNull(root);
        if (string.IsNullOrWhiteSpace(path)) throw new ArgumentException("Property path is empty.", nameof(path));
        if (!TryResolve(root, path, null, writable: false, out var owner, out var leaf))
            throw new InvalidOperationException($"Cannot resolve generated property path '{path}' on {root.GetType().FullName}.");
        return leaf.ReadObject(owner);
    }

    /// <param name="root">Where the path begins.</param>
    /// <param name="path">The names.</param>
    /// <param name="parents">Gets the properties that lead to the owner.</param>
    /// <param name="writable">Whether the last property must be writable; then no step may lead through a copy of a value.</param>
    /// <param name="owner">The object with the last property.</param>
    /// <param name="leaf">The last property.</param>
    internal static bool TryResolve(
        object? root, string? path, List<IPropertyReader>? parents, bool writable, out object? owner, [NotNullWhen(true)] out IPropertyReader? leaf)
    {
        owner = root;
        leaf = null;
        if (string.IsNullOrEmpty(path)) return false;
        for (var rest = path.AsSpan(); owner is IPropertySource source;)
        {
            var properties = source.PropertyAccessors;
            leaf = Find(properties, rest);
            if (leaf is not null) return !writable || leaf is IPropertyAccessor;

            if (FindStep(properties, rest, writable, out var end) is not { } step) return false;
            parents?.Add(step);
            owner = step.ReadObject(owner);
            rest = rest[(end + 1)..];
        }
        return false;
    }

    static IPropertyReader? FindStep(IPropertyReader[] properties, ReadOnlySpan<char> rest, bool writable, out int end)
    {
        for (end = rest.LastIndexOf('.'); end > 0; end = rest[..end].LastIndexOf('.'))
            if (Find(properties, rest[..end]) is { } step && !(writable && step.ValueType.IsValueType)) return step;
        return null;
    }

    /// <summary>The name of the property that a field gets: "maxCompression" and "_maxCompression" give "MaxCompression".</summary>
    public static string PublicName(string field)
    {
        var name = field.TrimStart('_');
        return name.Length == 0 ? "Value" : char.ToUpperInvariant(name[0]) + name[1..];
    }
}
