namespace Halvane;

/// <summary>The base of a family of state objects that other state classes hold in their members.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class StateHierarchyAttribute : Attribute;
