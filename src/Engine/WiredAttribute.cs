namespace Zarnock.Engine;

/// <summary>Marks a field that a template must fill: an empty one is a mistake of the template.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WiredAttribute : Attribute;
