namespace Halvane;

/// <summary>State that is copied and replayed but announces nothing; the class writes the field itself.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StatePassiveAttribute : StateDeclarationAttribute;
