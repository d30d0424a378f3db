namespace Halvane;

static class EditActions
{
    const int MoveToSelect = EditAction.FirstSelect - EditAction.FirstMove;

    /// <summary>The twin of a move that selects; any other action stays.</summary>
    public static EditAction Selecting(this EditAction action) =>
        action is >= EditAction.FirstMove and <= EditAction.LastMove ? action + MoveToSelect : action;

    public static EditAction Moving(this EditAction action) =>
        action is >= EditAction.FirstSelect and < EditAction.SelectAll ? action - MoveToSelect : action;
}
