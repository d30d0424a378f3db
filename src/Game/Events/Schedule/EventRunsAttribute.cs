using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Marks a list of the calendar. One with a null in the place of a name or an id is no list.</summary>
public sealed class EventRunsAttribute(string key)
    : AbstractRemoteJSONField($"event_schedule_data_{key}", typeof(List<EventScheduleData>), applySuffix: false), IGrowthbookRemoteField
{
    static readonly char[] s_neverInNames = ['\0', '/', '\\'];

    public override bool TryParse(string text, out object? value)
    {
        if (!base.TryParse(text, out value) || value is not List<EventScheduleData> entries || entries.Exists(entry => entry is { EventName: null } or { EventId: null }))
            return false;
        // Events have folders of their names.
        var count = entries.RemoveAll(entry => entry.EventName is "" or "." or ".." || entry.EventName.IndexOfAny(s_neverInNames) >= 0);
        if (count > 0) Log.Warning($"{count} entries of {Name} have no name that an event can have, and are left out.");
        return true;
    }
}
