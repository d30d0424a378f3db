namespace Halvane;

/// <summary>The modifier class gets a table of its parameters, <c>Param</c>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class GenerateParametersAttribute : Attribute;
