namespace Halvane;

/// <summary>Of the decorations on one side of a text, the higher lie on top.</summary>
public static class RangeDecorationPriorities
{
    public const int Interactive = -10, Custom = 0, Selection = 100, FindCurrent = 200, Diagnostics = 300;
}
