namespace Halvane;

/// <summary>On a field that holds a command: its owner has a label of its own, so that tools needn't offer the command's title.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class HideTitleAttribute : Attribute;
