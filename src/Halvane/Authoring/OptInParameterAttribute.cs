namespace Halvane;

/// <summary>The value is a parameter only where it is asked for.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OptInParameterAttribute : Attribute;
