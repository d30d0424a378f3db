namespace Halvane;

/// <summary>What a piece of text holds, so that later steps can pass over pieces without.</summary>
[Flags]
public enum TextBlockFlags : uint
{
    None = 0,
    NonAscii = 1,

    /// <summary>A character that can start markup.</summary>
    ParseTriggers = 4,
}
