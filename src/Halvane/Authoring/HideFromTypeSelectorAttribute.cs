namespace Halvane;

/// <summary>Leaves a type or value out of the lists to choose from.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field)]
public sealed class HideFromTypeSelectorAttribute : Attribute;
