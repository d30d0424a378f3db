using Zarnock.Engine.Loop;

namespace Zarnock.Game.Flow;

/// <summary>The calendar goes by the clock on the player's wall.</summary>
public sealed class MonthlyDateTimeProvider(GameTime time)
{
    public DateTime Now => time.LocalNow;

    public DateTime GetCurrentDateTime() => Now.Date;

    public MonthlyDateTimeData GetCurrentTime()
    {
        var today = Now;
        return new(today.Day, today.Month, today.Year);
    }
}
