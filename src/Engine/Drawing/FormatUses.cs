namespace Zarnock.Engine.Drawing;

/// <summary>What can be done with a texture format.</summary>
[Flags]
public enum FormatUses
{
    Sample = 1,
    Filter = 2,
    Render = 4,
    Read = 8,
}
