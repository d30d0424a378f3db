using Zarnock.Engine;

namespace Halvane;

/// <summary>The shape of the mouse pointer over links and texts.</summary>
[Unfinished("only the switch: nothing asks for a shape yet")]
public static class Cursors
{
    /// <summary>Leaves the pointer as it is, whatever it is over.</summary>
    public static bool Disabled { get; set; }
}
