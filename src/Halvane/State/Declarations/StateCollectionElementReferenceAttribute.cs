namespace Halvane;

/// <summary>The elements of this collection class count by reference identity.</summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class StateCollectionElementReferenceAttribute : Attribute;
