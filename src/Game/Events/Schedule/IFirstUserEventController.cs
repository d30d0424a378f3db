namespace Zarnock.Game.Events;

/// <summary>The one event that a new player gets before the calendar's.</summary>
public interface IFirstUserEventController
{
    IReadOnlyList<EEventCategory> GetLockedCategoriesByFirstEvent();
    bool NeedStartFirstUserEvent();

    /// <summary>Also before it was handed out: nothing waits for it then.</summary>
    bool IsFirstEventCompleted();

    bool IsFirstEventStarted();

    /// <summary>Hands it out, to begin now.</summary>
    EventScheduleData? GetStartFirstUserEvent();

    void SetSkipNewUserFirstEvent();
}
