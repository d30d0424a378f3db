namespace Halvane;

/// <summary>
/// A value with a generated public property. The method is called after each change; without one the class publishes the change.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public class StatePropertyAttribute : StateDeclarationAttribute
{
    public StatePropertyAttribute() { }
    public StatePropertyAttribute(string methodName) => MethodName = methodName;

    public string? MethodName { get; }

    /// <summary>Names a method that takes the candidate and throws to refuse it.</summary>
    public string? Validator { get; set; }

    /// <summary>The object belongs to this owner alone, with all that it owns itself.</summary>
    public bool Owned { get; set; }
}
