namespace Halvane;

/// <summary>What is wrong with a graph of modifiers, and where.</summary>
public readonly record struct ModifierGraphIssue(string Path, string Message);
