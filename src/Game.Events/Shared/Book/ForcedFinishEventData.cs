namespace Zarnock.Game.Events.Shared;

/// <summary>Takes a book away before its time.</summary>
public sealed class ForcedFinishEventData
{
    public string EventName { get; set; } = "";

    /// <summary>Its files, its saved level and its progress go with it.</summary>
    public bool ClearCache { get; set; }

    /// <summary>So do the pictures that were won.</summary>
    public bool ClearPictures { get; set; }

    /// <summary>Without its last panel.</summary>
    public bool QuietFinish { get; set; }
}
