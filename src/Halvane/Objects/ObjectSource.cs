namespace Halvane;

/// <summary>Stands for objects that are found when they are asked for.</summary>
[StateHierarchy, StateSource]
[TypeMenuSuffix("Source"), SelectorNoneLabel("Nothing")]
public abstract partial class ObjectSource
{
    /// <summary>What all objects of this source are.</summary>
    public abstract Type ProvidedType { get; }

    /// <summary>Adds the objects to a list.</summary>
    public abstract void Collect(List<object> results);

    public bool Provides(Type? wantedType) => wantedType?.IsAssignableFrom(ProvidedType) == true;
}
