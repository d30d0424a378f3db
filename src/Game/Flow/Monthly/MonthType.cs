namespace Zarnock.Game.Flow;

/// <summary>Each name is also the term of the month's name.</summary>
public enum MonthType
{
    January = 1,
    February,
    March,
    April,
    May,
    June,
    July,
    August,
    September,
    October,
    November,
    December,
}
