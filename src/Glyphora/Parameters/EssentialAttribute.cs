namespace Halvane;

/// <summary>One of the parameters that people change first.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EssentialAttribute : Attribute;
