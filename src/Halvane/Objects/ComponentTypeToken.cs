/*
 * Keeps a component type as a short name and turns it back into a type on demand. The constructor
 * checks the type and registers it; Resolve and TryResolve look the name up through Find, which
 * scans the loaded assemblies when the name is not yet known. The lookup table is shared by all
 * tokens and guarded by a lock. Equality and hashing use the name alone, so they work for names
 * that can't be resolved.
 */
using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Names a type of component in stored data. Names are looked up among the components that the program has, and never loaded from
/// elsewhere. The default value stands for any component.
/// </summary>
public struct ComponentTypeToken : IEquatable<ComponentTypeToken>
{
    static readonly Dictionary<string, Type> known = [];
    /// <summary>
    /// How many assemblies were loaded at the last scan. Read and written only under the lock on
    /// known.
    /// </summary>
    static int knownAssemblies;

    // "Zarnock.Engine.UI.Image, Engine"; empty for any component.
    string? assemblyQualifiedName;

    /// <param name="componentType">Null for any component.</param>
    public ComponentTypeToken(Type? componentType)
    {
        // Component itself is stored as no name, so its token equals the default one.
        if (componentType is null || componentType == typeof(Component)) return;
        if (!IsClosedComponent(componentType))
            throw new ArgumentException($"Type '{componentType.FullName}' is not a closed scene component type.", nameof(componentType));
        assemblyQualifiedName = NameOf(componentType);
        // Lets this token resolve without a scan.
        lock (known) known[assemblyQualifiedName] = componentType;
    }

    public readonly Type ComponentType => Resolve();

    readonly string Identity => assemblyQualifiedName ?? "";

    public readonly Type Resolve() => TryResolve(out var type, out var error) ? type : throw new TypeLoadException(error);

    public readonly bool TryResolve([NotNullWhen(true)] out Type? type, [NotNullWhen(false)] out string? error)
    {
        type = Identity == "" ? typeof(Component) : Find(Identity);
        error = type is null ? $"Component type '{Identity}' cannot be resolved." : null;
        return type is not null;
    }

    public readonly bool Equals(ComponentTypeToken other) => Identity == other.Identity;
    public override readonly bool Equals(object? obj) => obj is ComponentTypeToken other && Equals(other);
    public override readonly int GetHashCode() => Identity == "" ? 0 : Identity.GetHashCode();
    /// <summary>
    /// Falls back to the stored name instead of throwing when the type is unknown.
    /// </summary>
    public override readonly string ToString() => TryResolve(out var type, out _) ? type.FullName! : Identity;

    public static bool operator ==(ComponentTypeToken left, ComponentTypeToken right) => left.Equals(right);
    public static bool operator !=(ComponentTypeToken left, ComponentTypeToken right) => !left.Equals(right);

    static Type? Find(string identity)
    {
        lock (known)
        {
            if (known.TryGetValue(identity, out var type)) return type;
            var assemblies = AppDomain.CurrentDomain.GetAssemblies();
            // A failed lookup scans again only if the number of assemblies has changed, so
            // repeated misses stay cheap.
            if (assemblies.Length == knownAssemblies) return null;
            knownAssemblies = assemblies.Length;
            foreach (var component in assemblies.Where(HasComponents).SelectMany(assembly => assembly.GetTypes()).Where(IsClosedComponent))
                known[NameOf(component)] = component;
            return known.GetValueOrDefault(identity);
        }
    }

    /// <summary>
    /// Spares the costly GetTypes for assemblies that don't refer to the one defining Component.
    /// </summary>
    static bool HasComponents(System.Reflection.Assembly assembly) =>
        // A program that is compiled ahead of time doesn't know who refers to whom.
        assembly == typeof(Component).Assembly || !System.Runtime.CompilerServices.RuntimeFeature.IsDynamicCodeSupported
        || assembly.GetReferencedAssemblies().Any(reference => reference.Name == typeof(Component).Assembly.GetName().Name);

    /// <summary>
    /// Lets abstract components through, so a token may name a base type; open generic types are
    /// refused.
    /// </summary>
    static bool IsClosedComponent(Type type) => type.IsAssignableTo(typeof(Component)) && !type.ContainsGenericParameters;

    /// <summary>
    /// Leaves out version, culture and key, so a stored name outlives a new version of its
    /// assembly. The constructor and the scan must both use this form, or lookups would miss.
    /// </summary>
    static string NameOf(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";
}
