namespace Halvane;

/// <summary>The numbers can be changed by dragging.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class VectorDragFieldAttribute : Attribute;
