namespace Halvane;

/// <summary>Tells a keyboard that the user has closed from one that is only gone for a moment. Times are unscaled seconds.</summary>
sealed class KeyboardLoss
{
    const float KeyboardLossGrace = 1;

    double lostAt, shownAt = double.NegativeInfinity;
    bool isTransient, wasRepresented;
    int selfInflictedHides;

    public bool IsLost { get; private set; }

    /// <summary>The editor has asked for the keyboard while it might still come back by itself.</summary>
    public bool RefocusPending { get; set; }

    public bool IsLossConfirmed(double now) => IsLost && now - lostAt >= KeyboardLossGrace;

    /// <summary>A native field that is made anew takes its keyboard with it once.</summary>
    public void ExpectHide() => selfInflictedHides++;

    public void Requested(double now) => (RefocusPending, lostAt) = (false, now);

    public void Shown(double now) => (IsLost, RefocusPending, selfInflictedHides, shownAt) = (false, false, 0, now);

    public void Hidden(double now)
    {
        if (selfInflictedHides > 0)
        {
            selfInflictedHides--;
            return;
        }
        (IsLost, lostAt, isTransient) = (true, now, now - shownAt < KeyboardLossGrace);
        wasRepresented &= isTransient;
    }

    /// <summary>A keyboard that left as soon as it came is called back, but only once.</summary>
    public bool TryTakeSecondChance() => isTransient && !wasRepresented && (wasRepresented = true);

    public void Forget() => IsLost = false;
}
