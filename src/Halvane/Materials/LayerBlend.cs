namespace Halvane;

/// <summary>How a painted layer lies over what is below it. The numbers are stored.</summary>
public enum LayerBlend
{
    /// <summary>As the layer around it. Resolved before anything is drawn.</summary>
    Inherit = -1,
    Normal = 0,
    Multiply = 1,
    Screen = 2,
    Additive = 3,
    Exclusion = 6,
}
