namespace Halvane;

/// <summary>The numbers are the four sides of a box.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PaddingBoxAttribute : Attribute;
