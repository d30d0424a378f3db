/*
 * Gives each ParameterComposition a bit of its own at the place of its value, so Multiply, which
 * is 2, becomes 1 << 2 = 4.
 */
namespace Halvane;

/// <summary>The compositions that a parameter supports.</summary>
[Flags]
public enum ParameterCompositions : byte
{
    None = 0,
    Replace = 1 << ParameterComposition.Replace,
    Add = 1 << ParameterComposition.Add,
    Multiply = 1 << ParameterComposition.Multiply,
    Custom = 1 << ParameterComposition.Custom,
}
