namespace Halvane;

/// <summary>A value without a public property: the class writes its own around the generated <c>Set…State</c>.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StateFieldAttribute : StateDeclarationAttribute
{
    public StateFieldAttribute() { }
    public StateFieldAttribute(string methodName) => MethodName = methodName;

    public string? MethodName { get; }
    public string? Validator { get; set; }
    public bool Owned { get; set; }
}
