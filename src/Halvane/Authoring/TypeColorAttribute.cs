using Zarnock.Engine;

namespace Halvane;

/// <summary>The colour of a type in a list of types; white when the text is no colour.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeColorAttribute(string hex) : Attribute
{
    public Color Color { get; } = Color.TryHex(hex, out var color) ? color : Color.White;
}
