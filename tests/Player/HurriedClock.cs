namespace Zarnock.Player;

/// <summary>The machine's clock, for a player who has less time than the game is to believe.</summary>
sealed class HurriedClock : TimeProvider
{
    long m_real = System.GetTimestamp(), m_now;

    /// <summary>Seconds of the game for one of the machine.</summary>
    public double Speed
    {
        get;
        set => (m_now, m_real, field) = (GetTimestamp(), System.GetTimestamp(), value);
    } = 1;

    public override long TimestampFrequency => System.TimestampFrequency;

    public override long GetTimestamp() => m_now + (long)((System.GetTimestamp() - m_real) * Speed);
}
