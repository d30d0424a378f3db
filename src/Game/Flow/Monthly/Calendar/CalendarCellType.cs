namespace Zarnock.Game.Flow;

public enum CalendarCellType
{
    /// <summary>Before the first day, or after the last.</summary>
    None = 0,
    Available = 1,
    Selected = 2,

    /// <summary>Its day has not come.</summary>
    Blocked = 3,

    /// <summary>Solved: the picture shows through.</summary>
    Revealed = 4,
}
