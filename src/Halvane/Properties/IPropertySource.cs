namespace Halvane;

/// <summary>An object whose properties can be found by name.</summary>
public interface IPropertySource
{
    /// <summary>One array for the whole class; later entries hide earlier ones of the same name.</summary>
    IPropertyReader[] PropertyAccessors { get; }
}
