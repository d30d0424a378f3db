using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Ui.Utilities;

/// <summary>Tells every second of the wall clock, and the player's date.</summary>
public sealed class TimeManager(GameTime time) : IInitializable, ITickable
{
    readonly Hook m_secondUpdate = new();

    /// <summary>A clock that is set back tells nothing until it is where it was.</summary>
    public event Action SecondUpdate { add => m_secondUpdate.Add(value); remove => m_secondUpdate.Remove(value); }

    /// <summary>Since 1970, in UTC.</summary>
    public long Seconds { get; set; }

    public int GetYear() => time.LocalNow.Year;
    public int GetMonth() => time.LocalNow.Month;
    public int GetDay() => time.LocalNow.Day;
    public int GetDayOfYear() => time.LocalNow.DayOfYear;

    public void Initialize() => Tick();

    public void Tick()
    {
        var seconds = time.Clock.GetUtcNow().ToUnixTimeSeconds();
        if (seconds <= Seconds) return;
        m_secondUpdate.Run();
        Seconds = seconds;
    }
}
