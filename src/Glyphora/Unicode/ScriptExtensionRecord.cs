namespace Halvane;

/// <summary>Characters used with several scripts; the scripts stand in a pool that all records share.</summary>
public readonly record struct ScriptExtensionRecord(int First, int Last, int ScriptOffset, int ScriptCount) : ICodePointRange;
