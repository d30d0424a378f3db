using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Knows the running event that has levels of its own.</summary>
[Unfinished("there are no such events yet")]
public sealed class ThematicsEventController
{
    public string GetCurrentThematicsEventName() => "";
    public string GetCurrentThematicsEventId() => "";

    /// <summary>As the player counts.</summary>
    public int GetCurrentLevelInChapter() => 1;
}

[Unfinished("there are no such levels yet")]
public sealed class ThematicsRemoteEventLevelsLoader
{
    public void TryLoadNextBundle() { }
}
