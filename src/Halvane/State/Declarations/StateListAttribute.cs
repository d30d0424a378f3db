namespace Halvane;

/// <summary>A list whose edits are validated, announced and taken back as a whole. The field is a list, an array or a publishing list.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StateListAttribute : StateDeclarationAttribute
{
    public StateListAttribute() { }
    public StateListAttribute(string methodName) => MethodName = methodName;

    public string? MethodName { get; }

    /// <summary>Name of the generated list property; by default that of the field.</summary>
    public string? Name { get; set; }

    /// <summary>Names a method that takes the pending edit by reference and throws to refuse it.</summary>
    public string? Validator { get; set; }

    public bool IsPublic { get; set; } = true;
    public bool AllowNullItems { get; set; } = true;
    public bool AllowDuplicateReferences { get; set; } = true;
    public bool Owned { get; set; }
}
