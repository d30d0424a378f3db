namespace Halvane;

/// <summary>What the action key of a keyboard, or the menu of a native field, asks of an editor.</summary>
public static class NativeEditorAction
{
    public const string Submit = "submit";
    public const string Return = "return";
    public const string Done = "done";
    public const string Next = "next";
    public const string Previous = "previous";
    public const string Cancel = "cancel";
    public const string Copy = "copy";
    public const string Cut = "cut";
    public const string Paste = "paste";
    public const string PastePlain = "pastePlain";
    public const string Undo = "undo";
    public const string Redo = "redo";

    public static bool IsSupported(string? action) =>
        action is Submit or Return or Done or Next or Previous or Cancel or Copy or Cut or Paste or PastePlain or Undo or Redo;
}
