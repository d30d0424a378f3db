using Zarnock.Engine.Tasks;
using static Halvane.EditAction;

namespace Halvane;

// From a key to an action.
partial class GlyphoraEditable
{
    /// <summary>At the edge of a style that typing would go on with, an arrow first leaves the style and only then moves.</summary>
    public bool ArrowKeyEscapesFormatting { get; set; }

    public static bool IsNonMutatingAction(EditAction action) =>
        action is (>= FirstMove and <= LastSelect) or EditAction.Copy or Submit or Cancel or OpenContextMenu;

    /// <returns>Done at once, unless it is a paste that has to wait for the clipboard.</returns>
    public Task HandleKeyDown(NativeKeyCode key, NativeModifiers modifiers = NativeModifiers.None)
    {
        if (Selectable.RouteKeyToMenu(key, modifiers)) return Task.CompletedTask;
        var resolve = new KeyResolve(key, modifiers);
        if (resolve.IsEnter && !AcceptsNewlines) return ExecuteWithCompletion(Submit);
        KeyResolver.Invoke(ref resolve);
        if (resolve.action is None) resolve.action = InputPlatformKeyMap.Instance.Resolve(key, modifiers);
        if (resolve.action is None && key is NativeKeyCode.Tab && (modifiers & ~NativeModifiers.Shift) == 0)
            return NativeInputSession.ExecuteAction(this, modifiers == 0 ? NativeEditorAction.Next : NativeEditorAction.Previous, modifiers);
        return ExecuteWithCompletion(resolve.action);
    }

    public void Execute(EditAction action) => Watch(ExecuteWithCompletion(action));

    /// <summary>While something is being composed, the keys are the input method's.</summary>
    public Task ExecuteWithCompletion(EditAction action)
    {
        if (IsComposing || ReadOnly && !IsNonMutatingAction(action)) return Task.CompletedTask;
        switch (action)
        {
            case >= FirstMove and <= LastMove: moves.Move(action, extend: false); break;
            case >= FirstSelect and < EditAction.SelectAll: moves.Move(action - (FirstSelect - FirstMove), extend: true); break;
            case EditAction.SelectAll: SelectAll(); break;
            case InsertNewline: EndLine(); break;
            case InsertTab:
                if (!MoveByTab(1)) InsertText("\t");
                break;
            case DeletePrev: DeletePrevious(); break;
            case EditAction.DeleteNext: DeleteNext(); break;
            case DeleteWordPrev: DeleteWordPrevious(); break;
            case EditAction.DeleteWordNext: DeleteWordNext(); break;
            case DeleteLineStart: DeleteToLineStart(); break;
            case DeleteLineEnd: DeleteToLineEnd(); break;
            case TransposeChars: TransposeCharacters(); break;
            case EditAction.Copy: Copy(); break;
            case EditAction.Cut: Cut(); break;
            case EditAction.Paste: return PasteAsync();
            case PasteAsPlain: return PastePlainAsync();
            case EditAction.Undo: Undo(); break;
            case EditAction.Redo: Redo(); break;
            case Submit: SubmitField(); break;
            case Cancel: CancelField(); break;
            case OpenContextMenu: Selectable.OpenContextMenuFromKeyboard(); break;
        }
        return Task.CompletedTask;
    }

    /// <summary>Nobody waits for the task: its failure is logged.</summary>
    static void Watch(Task task) => task.Forget();
}
