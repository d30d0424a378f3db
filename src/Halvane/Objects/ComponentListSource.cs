/*
 * Holds a list of components together with the type they must fit. Misfit is the one check behind
 * both validators and Collect: a change of type is tested against the present list, a change of
 * the list against the present type.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>A list of components, all or none. Each fits the chosen type: what doesn't is refused.</summary>
[TypeGroup("Component", 2), TypeDescription("An explicit list of components of the chosen type.")]
public sealed partial class ComponentListSource : ObjectSource
{
    [StateProperty(Validator = nameof(ValidateComponentType))] ComponentTypeToken componentType;
    [StateList(Validator = nameof(ValidateComponents), AllowNullItems = false)] List<Component> components = [];

    public override Type ProvidedType => componentType.Resolve();

    /// <summary>Fails, and adds none, if a component has been destroyed.</summary>
    public override void Collect(List<object> results)
    {
        ArgumentNullException.ThrowIfNull(results);
        // Checks the whole list before adding, so a failure leaves the results untouched. The type
        // is resolved even for an empty list, and an unknown name throws.
        if (Misfit(Components, ProvidedType, "is null") is { } error) throw new InvalidOperationException(error);
        results.AddRange(Components);
    }

    void ValidateComponentType(ComponentTypeToken candidate)
    {
        // To choose a narrower type, first remove the components that don't fit it.
        if (Misfit(Components, candidate.Resolve()) is { } error) throw new ArgumentException(error);
    }

    void ValidateComponents(in StateListMutation<Component> mutation)
    {
        if (Misfit(mutation, ProvidedType) is { } error) throw new ArgumentException(error);
    }

    static string? Misfit<TList>(in TList list, Type required, string missing = "cannot be null") where TList : IReadOnlyList<Component>
    {
        for (var i = 0; i < list.Count; i++)
        {
            // Comes first because the next message calls GetType on the entry.
            if (!EngineObject.Exists(list[i])) return $"Component list entry {i} {missing}.";
            if (!required.IsInstanceOfType(list[i]))
                return $"Component list entry {i} has type '{list[i].GetType().FullName}', which is not assignable to '{required.FullName}'.";
        }
        return null;
    }
}
