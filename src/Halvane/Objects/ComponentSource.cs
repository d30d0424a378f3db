/*
 * Gives out one component or nothing, together with the type it must fit. The validators test a
 * new type against the present component and a new component against the present type; Collect
 * tests the pair again before it adds anything.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>One component, if it still exists. It always fits the chosen type: what doesn't is refused.</summary>
[TypeGroup("Component", 0), TypeDescription("One component of the chosen type.")]
public sealed partial class ComponentSource : ObjectSource
{
    [StateProperty(Validator = nameof(ValidateComponentType))] ComponentTypeToken componentType;
    [StateProperty(Validator = nameof(ValidateComponent))] Component? component;

    public override Type ProvidedType => componentType.Resolve();

    public override void Collect(List<object> results)
    {
        ArgumentNullException.ThrowIfNull(results);
        // Resolved before the component is looked at, so an unknown type name throws even when
        // there is nothing to collect.
        var type = ProvidedType;
        if (!EngineObject.Exists(component)) return;
        // The fields may have been filled without a check.
        if (!type.IsInstanceOfType(component))
            throw new InvalidOperationException(
                $"Component '{component.Name}' has type '{component.GetType().FullName}', which is not assignable to '{type.FullName}'.");
        results.Add(component);
    }

    void ValidateComponentType(ComponentTypeToken candidate)
    {
        if (Misfit(component, candidate.Resolve()) is { } error) throw new ArgumentException(error);
    }

    void ValidateComponent(Component? candidate)
    {
        if (Misfit(candidate, ProvidedType) is { } error) throw new ArgumentException(error);
    }

    /// <summary>
    /// A missing or destroyed component fits every type, so the field can be cleared and the type
    /// changed freely while it is empty.
    /// </summary>
    static string? Misfit(Component? component, Type type) => !EngineObject.Exists(component) || type.IsInstanceOfType(component)
        ? null
        : $"Component '{component.Name}' is not assignable to '{type.FullName}'.";
}
