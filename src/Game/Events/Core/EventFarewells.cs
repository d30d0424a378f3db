using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>
/// Says goodbye to events that are over and owe the player nothing. Whatever is new is told before. Several of them, or one of which the player hears
/// late, are told in one word.
/// </summary>
public sealed class EventFarewells(
    EventsModuleDataProvider events, EventFinishProcessor finishProcessor, IPopupStackObservable popupStack, PopupStackManager popups, GameTime time)
    : IPopupStackObserver, IInitializable, IDisposable
{
    static readonly TimeSpan s_late = TimeSpan.FromDays(3);

    readonly Dictionary<string, PopupStackData> m_last = [];

    /// <summary>When the others have said what ends and what begins.</summary>
    public int StackPriority => -1;

    string CommonId => UIPanelsGuidUtils.GetGuidByPanelType<EventFarewellPanel>();

    public void Initialize() => popupStack.AddObserver(this);
    public void Dispose() => popupStack.RemoveObserver(this);

    /// <param name="last">The event's own last panel.</param>
    public void Add(EventStorageData run, PopupStackData last)
    {
        last.Priority = -1;
        m_last[run.EventId] = last;
    }

    public Task UpdatePopupStack()
    {
        popups.RemovePopupFromStack(CommonId);
        foreach (var last in m_last.Values.Where(last => !popups.IsAsked(last.PanelGuid))) popups.RemovePopupFromStack(last.PanelGuid);
        if (events.GetInvitations().Any()) return Task.CompletedTask;

        switch (GetLeaving())
        {
            case []:
                break;
            case [var run] when !IsLate(run):
                popups.AddPopupToStack(m_last[run.EventId]);
                break;
            case var runs when runs.TrueForAll(static run => run.IsCompleted):
                TakeLeave();
                break;
            default:
                popups.AddPopupToStack(new() { PanelGuid = CommonId, Priority = -1 });
                break;
        }
        return Task.CompletedTask;
    }

    /// <summary>Puts away all that is over, and tells how far the player came in each that is left unfinished.</summary>
    public List<(EventStorageData Run, string Result)> TakeLeave()
    {
        var leaving = GetLeaving();
        var results = leaving.FindAll(static run => !run.IsCompleted).ConvertAll(run => (run, finishProcessor.GetBehaviour(run.EventName).Describe(run)));
        foreach (var run in leaving) finishProcessor.GetBehaviour(run.EventName).PutAway(run);
        return results;
    }

    /// <summary>The player has been away since, or had other things to hear.</summary>
    bool IsLate(EventStorageData run) => time.UtcNow - run.EndDateTime > s_late;

    List<EventStorageData> GetLeaving() => events.GetCurrentEvents().FindAll(run => m_last.ContainsKey(run.EventId));
}
