namespace Halvane;

/// <summary>What all attributes of state fields have in common: the field is part of the stored state, though it is private.</summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class StateDeclarationAttribute : Attribute;
