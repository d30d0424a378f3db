namespace Halvane;

/// <summary>Start and end follow the direction of the text; left and right don't.</summary>
public enum HorizontalAlignment : byte
{
    Start, Center, End, Justify, Left, Right,
}
