namespace Halvane;

/// <summary>The text may hold escaped characters and takes at least so many lines.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EscapeTextAreaAttribute(int minLines = 1) : Attribute
{
    public int MinLines { get; } = minLines;
}
