namespace Halvane;

public enum ModifierParameterMode : byte
{
    /// <summary>A list of tokens, each with its place.</summary>
    Positional,

    /// <summary>One value that is never taken apart.</summary>
    OpaquePrimary,
}
