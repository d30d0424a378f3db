namespace Halvane;

[AttributeUsage(AttributeTargets.Field)]
public sealed class StateCollectionAttribute : StateDeclarationAttribute
{
    public StateCollectionAttribute() { }
    public StateCollectionAttribute(string methodName) => MethodName = methodName;

    public string? MethodName { get; }
    public bool Owned { get; set; }
}
