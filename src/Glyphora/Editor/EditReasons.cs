namespace Halvane;

/// <summary>Why a text changed. Those that begin with "input." are the user's doing.</summary>
public static class EditReasons
{
    public const string Type = "input.type";
    public const string Compose = "input.type.compose";
    public const string Paste = "input.paste";
    public const string Cut = "input.cut";

    /// <summary>The selection was deleted.</summary>
    public const string Delete = "input.delete";
    public const string DeleteBackward = "input.delete.backward";
    public const string DeleteForward = "input.delete.forward";

    /// <summary>An earlier text is back, as by an undo.</summary>
    public const string Restore = "input.restore";

    public const string Style = "edit.style";
    public const string Program = "program.set";

    internal static bool IsInput(string? reason) => Begins(reason, "input.");

    /// <summary>Such an edit can complete markup or break it.</summary>
    internal static bool EditsTypedMarkup(string? reason) => Begins(reason, Type) || Begins(reason, Delete) || reason is Cut;

    static bool Begins(string? reason, string family) => reason?.StartsWith(family, StringComparison.Ordinal) == true;
}
