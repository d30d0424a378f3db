namespace Halvane;

/// <summary>The lines of a menu, filled anew each time it is shown.</summary>
public sealed class TextMenuEntries
{
    public List<TextMenuEntry> Items { get; } = [];

    /// <summary>Where among them a platform puts its own actions; -1 for nowhere.</summary>
    public int SystemActionsAt { get; set; } = -1;

    public void Clear()
    {
        Items.Clear();
        SystemActionsAt = -1;
    }
}
