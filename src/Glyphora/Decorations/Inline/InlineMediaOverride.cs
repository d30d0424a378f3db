using System.Numerics;

namespace Halvane;

/// <summary>
/// Gives the <see cref="InlineMedia"/> of one name other measures in one modifier. What is NaN stays as the entry has it, axis by axis.
/// </summary>
[StateHierarchy, StateSource]
public abstract partial class InlineMediaOverride
{
    [StateProperty] string? key;
    [StateProperty, Parameter, Inheritable(1)] Vector2 size = new(float.NaN);
    [StateProperty, Parameter, Inheritable] Vector2 bearingOffset = new(float.NaN);
    [StateProperty, Parameter, Inheritable(1)] float advance = float.NaN;
    [StateProperty, Parameter, Inheritable] float lineHeightAbove = float.NaN;
    [StateProperty, Parameter, Inheritable] float lineHeightBelow = float.NaN;
    [StateProperty, Parameter, Inheritable] Vector2 pivot = new(float.NaN);
    [StateProperty, Parameter, Inheritable] float rotation = float.NaN;
}
