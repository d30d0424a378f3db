using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events;

/// <summary>Opens an event and shows the time that it has left. For a new player it is locked until its level is reached.</summary>
public abstract class OpenEventMenuOfferButtonController<TView> : EventMenuOfferButtonController<TView> where TView : OpenEventMenuOfferView
{
    const string FinishedLocalizationKey = "Finished";

    string m_firstStreamEventId = "";
    bool m_isUnlocking;

    [Inject] protected EventsModuleDataProvider EventsModuleDataProvider { get; private set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;
    [Inject] FirstStreamUnlock Unlock { get; set; } = null!;
    [Inject] EventStartProcessor StartProcessor { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    protected abstract EEventCategory EventCategory { get; }
    protected bool IsFirstStreamEvent => m_firstStreamEventId != "";
    protected bool IsStartedStateApplied { get; private set; }

    /// <summary>It has been unlocked, and its invitation waits for a quieter moment.</summary>
    EventStorageData? Waiting =>
        EventsModuleDataProvider.GetEventsListToStart().Find(data => data.EventId == m_firstStreamEventId && !data.IsEventExpired());

    protected abstract EventStorageData? GetEventStorage();
    protected abstract void ShowEventPopup();

    protected virtual TimeSpan GetDurationToEnd() => TimeSpan.Zero;

    /// <summary>How long a run that is about to begin will last.</summary>
    protected virtual TimeSpan GetDurationToEnd(DateTime start, DateTime end) => TimeSpan.Zero;

    /// <summary>The player has come to the end of it, and has not looked at the result.</summary>
    protected virtual bool IsFinished() => false;

    protected virtual void OnActiveStateApplied(EventStorageData data) { }
    protected virtual void OnLockedStateApplied() { }
    protected virtual void OnUnlockPreview(EventScheduleData entry) { }

    protected override void InternalInitialization()
    {
        m_firstStreamEventId = FirstStream.GetFirstStreamScheduleDataToDisplayList(EventCategory).FirstOrDefault()?.EventId ?? "";
        base.InternalInitialization();
    }

    protected override void InternalHide()
    {
        base.InternalHide();
        View.HideLockedMessage();
    }

    protected sealed override void UpdateState()
    {
        if (m_isUnlocking)
        {
            View.Interactable = IsShown;
            return;
        }
        var data = IsFirstStreamEvent || EventActivity.CurrentValue ? GetEventStorage() : null;
        IsStartedStateApplied = data is not null && ApplyStartedState(data);
        // One that has been unlocked is over.
        var isLocked = data is null && IsFirstStreamEvent && !FirstStream.IsEventUnlocked(m_firstStreamEventId);
        if (isLocked && FirstStream.GetFirstStreamScheduleData(m_firstStreamEventId) is { } entry) ApplyLockedState(entry);
        else if (Waiting is { } waiting) ShowWaiting(waiting);
        else SetViewVisible(IsStartedStateApplied);
    }

    /// <summary>False when its time is up.</summary>
    protected virtual bool ApplyStartedState(EventStorageData data)
    {
        View.SetUnlockedState();
        if (!TryShowTime(data)) return false;
        OnActiveStateApplied(data);
        return true;
    }

    protected virtual void RefreshTimer()
    {
        if (IsStartedStateApplied ? GetEventStorage() is not { } data || !IsFinished() && !TryShowTime(data) : !View.IsLocked) UpdateState();
    }

    protected sealed override void OnTimerTick()
    {
        if (!m_isUnlocking) RefreshTimer();
    }

    protected sealed override void OnButtonClick()
    {
        if (View.IsLocked) View.ToggleLockedMessage();
        else if (Waiting is { } waiting) StartProcessor.AnnounceNow(waiting);
        else ShowEventPopup();
    }

    bool TryShowTime(EventStorageData data)
    {
        if (Time.UtcNow >= data.EndDateTime || !IsFinished() && GetDurationToEnd() <= TimeSpan.Zero) return false;
        View.SetTimerText(IsFinished() ? Terms.Translate(FinishedLocalizationKey) : TimeConverterUtil.ConvertToString(GetDurationToEnd()));
        return true;
    }

    void ApplyLockedState(EventFirstStreamScheduleData entry)
    {
        View.SetLockedState(entry);
        OnLockedStateApplied();
        SetViewVisible(true);
        if (IsShown && FirstStream.IsReadyToUnlock(entry.EventId)) StartUnlock().Forget();
    }

    void ShowWaiting(EventStorageData waiting)
    {
        View.SetUnlockedState();
        ShowPreview(EventScheduleData.Between(waiting.StartDateTime, waiting.EndDateTime, waiting.EventName, waiting.EventId));
        SetViewVisible(true);
    }

    void ShowPreview(EventScheduleData entry)
    {
        View.SetTimerText(TimeConverterUtil.ConvertToString(GetDurationToEnd(entry.GetParsedStartTime(), entry.GetParsedEndTime())));
        OnUnlockPreview(entry);
    }

    async Task StartUnlock()
    {
        m_isUnlocking = true;
        try
        {
            await Unlock.WhenReady(this, m_firstStreamEventId, PlayUnlockAnimation);
        }
        finally
        {
            m_isUnlocking = false;
        }
        if (IsShown) UpdateState();
    }

    Task PlayUnlockAnimation()
    {
        if (FirstStream.GetScheduledEventData(m_firstStreamEventId) is { } entry) ShowPreview(entry);
        return View.PlayUnlockAnimation();
    }
}
