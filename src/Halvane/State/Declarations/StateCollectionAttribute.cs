namespace Halvane;

/// <summary>A <see cref="StateListAttribute"/> without choices: any items, a public property, the field's name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StateCollectionAttribute : StateDeclarationAttribute
{
    public StateCollectionAttribute() { }
    public StateCollectionAttribute(string methodName) => MethodName = methodName;

    public string? MethodName { get; }
    public bool Owned { get; set; }
}
